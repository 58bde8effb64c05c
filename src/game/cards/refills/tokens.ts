import $ from 'jquery';
import type { Framework } from '../../../framework/index';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { acceptedResult, showRefusal } from '../../shell';
import type { Tapped } from '../../views/purchases';
import { sendPurchase } from '../../views/purchases';
import { handleAnswer } from '../../views/transactions';
import type { ZEPView } from '../../views/zep-view';
import type { InlineCard } from '../card';
import type { TokenAnswer } from './answers';
import { formatFavorPoints, shortageVars } from './shortage';

/** Price and size of a refill. Missing fields use the values of the game's settings. */
export interface TokenOffer {
  cost?: number | string;
  refill_amount?: number | string;
  tokens?: number | string;
  tokens_max?: number | string;
}

export const noTokens: InlineCard<TokenOffer> = {
  template: 'inline_card_out_of_attribute_template',
  texts: 'out_of_attribute',
  vars({ cost, refill_amount }, { framework }) {
    const { token_refill_cost, token_refill_qty } = framework.config('faction_wars_settings');
    return shortageVars('tokens', {
      copy: 'out_of_attribute.no_tokens_desc',
      price: formatFavorPoints(cost ?? token_refill_cost),
      amount: refill_amount ?? token_refill_qty,
    });
  },
  taps: { '#bb_buy_tokens_inline_card': (host, tap) => refillTokens(host, tap, () => host.dismissCard()) },
};

/** Buys war tokens for the player or another guild member. `close` runs first, so that the result can be seen. */
export function refillTokens(view: ZEPView, tap: Tapped, close: () => void, member: number | string = ''): void {
  const { framework } = view;
  view.buy(tap, async () => {
    close();
    const answer = await sendPurchase(`do_refill_war_tokens/${member}`);
    const refilled = handleAnswer(answer, true, {
      expects: ({ response }) => acceptedResult(response),
      refused: (msg = ZEPLanguage.fetch('faction_wars.unable_to_purchase_tokens')) => {
        // The war screen shows messages itself.
        if ($('#faction_wars_container').length) framework.notify('render_msg', 'faction_wars', msg);
        else showRefusal(msg);
      },
      refresh() {
        framework.notify('wars_header_change', 'faction_wars', {});
        if (member) framework.notify('refresh_members', 'faction_wars');
      },
    });
    if (refilled) notifyWar(framework, refilled);
  });
}

function notifyWar(framework: Framework, { msg = '', header = {}, data }: NonNullable<TokenAnswer['response']>): void {
  OrrinMobile.logAnalyticsEvent('war', { action: 'token_refill' });
  framework.notify('tokens_purchased', 'faction_wars', msg);
  framework.notify('wars_header_change', 'faction_wars', header);
  const isMemberShown = $('#fw_user_profile_contents').length > 0;
  if (data && isMemberShown) framework.notify('tokens_gifted', 'faction_wars', { u_id: data.u_id, qty: data.token });
}
