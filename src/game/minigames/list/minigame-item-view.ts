import { formatShort } from '../../application/formatting/number-formats';
import type { Amount } from '../../shell';
import { flagIn, isEmpty, listOf, percentOf } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { GameStatus, MinigameEntry } from '../answers';
import { MinigameModel } from '../minigame-model';
import { loadGame } from '../open-game';
import { gainsOfPayout } from '../panels/payouts';

/** A row in the list of games. */
@view<MinigameItemView>({ tagName: 'li', className: 'plate', events: { 'click .minigame-play': 'showMinigame' } })
export class MinigameItemView extends ZEPView<MinigameModel<MinigameEntry>> {
  postInit({ game }: { game: MinigameEntry }): void {
    this.model = new MinigameModel(game);
  }

  override render(): void {
    const { attributes: game } = this.model;
    const { rate, rate_text, access_achv, locked } = game;
    const vars = {
      ...game,
      icon: ammoIcon(game.game_type),
      gains: gainsIn(game),
      items: listOf(game.rewards?.items),
      status: statusOf(game),
      bar: !access_achv && (rate || rate_text) && { width: percentOf(rate, 100), rate_text },
      locked: flagIn(locked),
    };
    this.$el.html(this.markup('mini_game_item_template', 'minigame', vars));
  }

  showMinigame(): void {
    loadGame(this.model);
  }
}

function gainsIn({ rewards }: MinigameEntry): Amount[] {
  const { xp, cash, fp } = rewards?.points ?? {};
  return gainsOfPayout({ cash, xp, points: fp });
}

/** Returns the status to display. Fields that `status` lacks come from the game itself. */
function statusOf({ status, ...game }: MinigameEntry): Partial<GameStatus> | undefined {
  if (isEmpty(status)) return undefined;
  const all = { ...(game as Partial<GameStatus>), ...status };
  return { ...all, num_shots: formatShort(all.num_shots) };
}
