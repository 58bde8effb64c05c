import $ from 'jquery';
import type { Framework } from '../../../framework/index';
import { battleRoyale, inlineCard } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import type { LobbyPoll } from '../answers';

/** Asks for the match until it begins, and calls the player wherever they are by then. */
export class MatchCall {
  private timer = 0;
  /** The polls since it was last begun. An answer to older ones starts nothing. */
  private round?: object;

  /** `show` gets what each poll says of the lobby. */
  constructor(private readonly show: (poll: LobbyPoll) => void) {}

  get isWaiting(): boolean {
    return this.round !== undefined;
  }

  begin(framework: Framework, lobby: string): void {
    this.end();
    const round = {};
    const isLast = () => this.round === round;
    const { lobby_poll_interval } = framework.config('battle_royale_config');
    const pollLater = () => {
      this.timer = window.setTimeout(poll, lobby_poll_interval);
    };
    // Whatever became of a poll, the next one comes: the player has paid.
    const poll = async () => {
      if (!isLast()) return;
      const answer = await askInBackground(`battle_royale_lobby_poll/${lobby}`);
      if (!isLast()) return;
      if (answer?.max_lobby_size) this.show(answer);
      const isCalled = flagIn(answer?.game_started) && (await call(framework));
      if (!isLast()) return;
      if (isCalled) this.end();
      else pollLater();
    };
    this.round = round;
    pollLater();
  }

  end(): void {
    clearTimeout(this.timer);
    this.round = undefined;
  }
}

/** False when the match didn't open. */
async function call(framework: Framework): Promise<boolean> {
  if ($('.br-lobby-container').length) {
    inlineCard().dismissCard();
    return battleRoyale().loadBattleRoyale();
  }
  framework.notify('prepend_notif_to_queue', 'top_notif', {
    template_name: 'battle_royale_top_notif_template',
    template_vars: {
      title: ZEPLanguage.fetch('battle_royale_notifs.game_starting_title'),
      desc: ZEPLanguage.fetch('battle_royale_notifs.game_starting_desc'),
    },
  });
  return true;
}
