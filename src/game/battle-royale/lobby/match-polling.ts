import $ from 'jquery';
import type { Framework } from '../../../framework/index';
import { battleRoyale, inlineCard } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import type { LobbyPoll } from '../answers';

/** Polls the server until the match starts. Then it opens the match, or notifies players who have left the lobby. */
export class MatchPolling {
  private timer = 0;
  /** Identifies the current series of polls. Answers to older ones are ignored. */
  private currentRun?: object;

  /** `show` receives the lobby's size from each poll. */
  constructor(private readonly show: (poll: LobbyPoll) => void) {}

  get isWaiting(): boolean {
    return this.currentRun !== undefined;
  }

  start(framework: Framework, lobby: string): void {
    this.stop();
    const round = {};
    const isLast = () => this.currentRun === round;
    const { lobby_poll_interval } = framework.config('battle_royale_config');
    const pollLater = () => {
      this.timer = window.setTimeout(poll, lobby_poll_interval);
    };
    // Keep polling after failures: the player has paid for the match.
    const poll = async () => {
      if (!isLast()) return;
      const answer = await askInBackground(`battle_royale_lobby_poll/${lobby}`);
      if (!isLast()) return;
      if (answer?.max_lobby_size) this.show(answer);
      const isCalled = flagIn(answer?.game_started) && (await callPlayer(framework));
      if (!isLast()) return;
      if (isCalled) this.stop();
      else pollLater();
    };
    this.currentRun = round;
    pollLater();
  }

  stop(): void {
    clearTimeout(this.timer);
    this.currentRun = undefined;
  }
}

/** Opens the match, or shows a notice outside the lobby. Returns false if the match couldn't be opened. */
async function callPlayer(framework: Framework): Promise<boolean> {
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
