import type { Callback } from '../../framework/callback';
import { type Operation, opens, type StandIn, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_royale: 'BattleRoyale';
    battle_royale_game_view: 'BattleRoyaleGameView';
  }
}

type LobbyPage = 'leaderboard';

/** Closes the card that asked, as the match does. */
const leavesFor: Operation<[then?: Callback]> = function (this: StandIn, then) {
  then?.execute();
  const footer = this.framework.fetchView('footer');
  if (footer) footer.navHome();
};

export const BattleRoyale = standIn('Battle Royale', {
  /** What the lobby opens with the next time. */
  page_override: null as LobbyPage | null,
  loadBattleRoyale: opens('battle_royale_lobby_view'),
});
export const BattleRoyaleGameView = standIn('Battle Royale', { leaveGame: leavesFor });
