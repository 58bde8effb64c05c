import { player } from '../../../application';
import type { PlayerRecord } from '../../../models/player-record';
import { BottomPanelView } from '../../../shell';
import { type ViewEvent, view } from '../../../views/zep-view';
import { refillTokens } from '../tokens';
import { drawMeter } from './meters';

interface Tokens {
  tokens: number;
  max: number;
  seconds: number | false;
  /** Id of the guild member who gets the tokens, if it isn't the player. */
  member?: number | string;
}

/** Panel that sells war tokens for favor points. */
@view<TokenPanelView>({ events: { 'click .bb_token_panel_buy': 'refill' } })
export class TokenPanelView extends BottomPanelView {
  override render(tokens: Tokens): void {
    this.framework.notify('launching_token_panel', 'panel');
    const { member } = tokens;
    const draw = ({ user }: { user?: Partial<PlayerRecord> }) => this.draw(tokens, user);
    if (member) this.loadContent(`load_user_data/${member}`, draw);
    else draw({});
  }

  refill(tap: ViewEvent): void {
    refillTokens(this, tap, () => this.close(), tap.currentTarget.dataset.uid || player().get('user_id'));
  }

  private draw({ tokens, max, seconds, member }: Tokens, user?: Partial<PlayerRecord>): void {
    const { token_refill_cost, token_refill_qty } = this.framework.config('faction_wars_settings');
    drawMeter(this, 'tokens', {
      count: tokens,
      max,
      seconds,
      note: this.getText('token_panel.token_desc'),
      refill: this.getText('token_panel.refill').replace('%s', String(token_refill_qty)),
      cost: token_refill_cost,
      member,
      user,
    });
  }
}
