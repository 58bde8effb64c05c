import _ from 'underscore';
import { load } from '../application';
import { inlineCard, screen } from '../application/navigation/screens';
import type { MatchResult } from '../cards/fights/royale';
import { showRefusal } from '../shell';
import { flagIn, isEmpty } from '../views/server-values';
import { ZEPView } from '../views/zep-view';
import type { LobbyData, MatchData, RoyaleAnswer } from './answers';
import type { LobbyPage } from './lobby/battle-royale-lobby-view';

const lobby = screen('battle_royale_lobby_view', 'BattleRoyaleLobbyView');
const match = screen('battle_royale_game_view', 'BattleRoyaleGameView');

/** Opens Battle Royale: the lobby, or the match that the player is in. */
export class BattleRoyale extends ZEPView {
  /** Page that opens instead of the lobby the next time. */
  page_override: LobbyPage | null = null;
  /** Result that was shown since the lobby was last open. It isn't shown twice. */
  private shownResult?: MatchResult;

  /** Returns false if neither the lobby nor the match could be drawn. */
  async loadBattleRoyale(): Promise<boolean> {
    let isDrawn = false;
    await load(
      'load_battle_royale/',
      (answer) => {
        isDrawn = this.routeToBattleRoyaleView(answer);
      },
      { refused: (msg) => this.renderLoadErrorResponse('Invalid Response Data returned', msg) },
    );
    return isDrawn;
  }

  /** Opens the lobby or the match. If the answer contains both, the lobby is opened. */
  routeToBattleRoyaleView(answer: RoyaleAnswer): boolean {
    const { lobby_view_data, game_view_data } = answer;
    const isDrawn = isEmpty(lobby_view_data) ? this.goToGameView(game_view_data) : this.goToLobbyView(lobby_view_data);
    if (isDrawn) this.showLastResult(answer);
    else this.renderLoadErrorResponse('Invalid Response Data returned');
    return isDrawn;
  }

  private goToLobbyView(data: LobbyData): boolean {
    if (data.is_active_lobby === undefined) return false;
    // The player's match is over.
    this.cleanup();
    const page = this.page_override;
    this.page_override = null;
    lobby().render(data, page);
    return true;
  }

  private goToGameView(data: MatchData | undefined): boolean {
    if (!match().init(data)) return false;
    match().render();
    return true;
  }

  /** Shows the result of the last match, unless the player has just seen it. The server may not know that yet. */
  showLastResult({ payout_result, lobby_view_data }: RoyaleAnswer): void {
    if (payout_result && flagIn(payout_result.show_modal)) this.renderGameOverModal(payout_result);
    if (!isEmpty(lobby_view_data)) this.shownResult = undefined;
  }

  /** The result may lack a payout, since not every place is rewarded. */
  renderGameOverModal({ player_stats, payout_result }: Partial<MatchResult>): void {
    if (isEmpty(player_stats) || !player_stats) return;
    const result = { player_stats, payout_result: payout_result || {} };
    if (_.isEqual(result, this.shownResult)) return;
    this.shownResult = result;
    inlineCard().render('battle_royale_game_over_modal', result, true);
  }

  private renderLoadErrorResponse(reason: string, msg?: string): void {
    this.framework.log(`BattleRoyale :: ${reason}`);
    showRefusal(msg || this.getText('error.battle_royale_load_fail'));
  }

  cleanup(): void {
    const match = this.framework.fetchView('battle_royale_game_view');
    if (match) match.cleanup();
  }
}
