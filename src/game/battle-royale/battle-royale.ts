import { load } from '../application';
import { inlineCard, screen } from '../application/navigation/screens';
import type { MatchResult } from '../cards/fights/royale';
import { refuse } from '../shell';
import { succeeds } from '../views/asking';
import { flagIn, isEmpty } from '../views/reading';
import { ZEPView } from '../views/zep-view';
import type { LobbyData, MatchData, RoyaleAnswer } from './answers';
import type { LobbyPage } from './lobby/battle-royale-lobby-view';

const lobby = screen('battle_royale_lobby_view', 'BattleRoyaleLobbyView');
const match = screen('battle_royale_game_view', 'BattleRoyaleGameView');

/** The way in: to the lobby, or to the match that the player is in. */
export class BattleRoyale extends ZEPView {
  /** The page that the lobby opens with the next time. */
  page_override: LobbyPage | null = null;

  /** Whether something was drawn. */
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

  routeToBattleRoyaleView(answer: RoyaleAnswer): boolean {
    const { lobby_view_data, game_view_data } = answer;
    if (isEmpty(lobby_view_data) && isEmpty(game_view_data)) {
      this.renderLoadErrorResponse('Invalid Response Data returned');
      return false;
    }
    const isDrawn = succeeds(() =>
      isEmpty(lobby_view_data) ? this.goToGameView(game_view_data) : this.goToLobbyView(lobby_view_data),
    );
    if (isDrawn) this.showLastResult(answer);
    else this.renderLoadErrorResponse('Unable to load battle royale');
    return isDrawn;
  }

  private goToLobbyView(data: LobbyData): void {
    // There is no match to come back to.
    this.cleanup();
    const page = this.page_override;
    this.page_override = null;
    lobby().render(data, page);
  }

  private goToGameView(data: MatchData | undefined): void {
    if (!match().init(data)) throw new Error('Failed to initialize Battle Royale Game View');
    match().render();
  }

  /** The server sends it until the player has seen it. */
  showLastResult({ payout_result }: RoyaleAnswer): void {
    if (payout_result && flagIn(payout_result.show_modal)) this.renderGameOverModal(payout_result);
  }

  renderGameOverModal({ player_stats, payout_result }: MatchResult): void {
    inlineCard().render('battle_royale_game_over_modal', { player_stats, payout_result }, true);
  }

  private renderLoadErrorResponse(reason: string, msg?: string): void {
    this.framework.log(`BattleRoyale :: ${reason}`);
    refuse(msg || this.getText('error.battle_royale_load_fail'));
  }

  cleanup(): void {
    const match = this.framework.fetchView('battle_royale_game_view');
    if (match) match.cleanup();
  }
}
