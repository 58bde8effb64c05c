import { OrrinMobile } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import type { GuildFight } from '../answers';

/** Codes of refused attacks and heals that need more than the server's message. */
const CODES = { respawning: 4, tokens: 14, stamina: 15 };

/** Explains a refused attack or heal. Players who lack tokens or stamina can buy more. */
export function explainRefusal(code: number | undefined, fight: GuildFight): void {
  const { framework } = OrrinMobile;
  const { msg = '', r_ts, header, refill_cost: cost, refill_amount } = fight;
  if (code === CODES.tokens) {
    const { tokens = 0, tokens_max } = header ?? {};
    inlineCard().render('no_tokens', { cost, refill_amount, tokens: tokens || 0, tokens_max });
  } else if (code === CODES.stamina) {
    inlineCard().render('no_stamina');
  } else {
    if (code === CODES.respawning) framework.notify('render_respawning', 'faction_wars', { r_ts });
    framework.notify('render_msg', 'faction_wars', msg);
  }
}
