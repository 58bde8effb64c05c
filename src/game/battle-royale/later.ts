import type { Callback } from '../../framework/callback';
import { ignores, type Operation, opens, type StandIn, standIn } from '../shell/stand-in';
import type { MatchData } from './answers';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_royale_game_view: 'BattleRoyaleGameView';
  }
}

/** Closes the card that asked, as the match does. */
const leavesFor: Operation<[then?: Callback]> = function (this: StandIn, then) {
  then?.execute();
  const footer = this.framework.fetchView('footer');
  if (footer) footer.navHome();
};

export const BattleRoyaleGameView = standIn('Battle Royale', {
  init: (_data?: MatchData) => true,
  render: opens('battle_royale_game_view'),
  leaveGame: leavesFor,
  cleanup: ignores(),
});
