import type { Callback } from '../../framework/callback';
import type { MatchResult } from '../cards/fights/royale';
import { ignores, type Operation, opens, type StandIn, standIn } from '../shell/stand-in';
import type { RoyaleAnswer } from './answers';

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
  routeToBattleRoyaleView: ignores<[answer: RoyaleAnswer]>(),
  showLastResult: ignores<[answer: RoyaleAnswer]>(),
  renderGameOverModal: ignores<[result: MatchResult]>(),
});
export const BattleRoyaleGameView = standIn('Battle Royale', { leaveGame: leavesFor });
