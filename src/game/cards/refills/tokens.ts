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
import { favorPoints, shortage } from './shortage';

/** What a refill costs and brings, if not the usual. */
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
    return shortage('tokens', {
      copy: 'out_of_attribute.no_tokens_desc',
      price: favorPoints(cost ?? token_refill_cost),
      amount: refill_amount ?? token_refill_qty,
    });
  },
  taps: { '#bb_buy_tokens_inline_card': (host, tap) => refillTokens(host, tap, () => host.dismissCard()) },
};

/** Brings war tokens to the player, or to another member of the guild. `close` makes room for what comes of it. */
export function refillTokens(view: ZEPView, tap: Tapped, close: () => void, member: number | string = ''): void {
  const { framework } = view;
  view.buy(tap, async () => {
    close();
    const answer = await sendPurchase(`do_refill_war_tokens/${member}`);
    const refilled = handleAnswer(answer, true, {
      expects: ({ response }) => acceptedResult(response),
      refused: (msg = ZEPLanguage.fetch('faction_wars.unable_to_purchase_tokens')) => {
        // A war has its own place for it.
        if ($('#faction_wars_container').length) framework.notify('render_msg', 'faction_wars', msg);
        else showRefusal(msg);
      },
      refresh() {
        framework.notify('wars_header_change', 'faction_wars', {});
        if (member) framework.notify('refresh_members', 'faction_wars');
      },
    });
    if (refilled) tellWar(framework, refilled);
  });
}

function tellWar(framework: Framework, { msg = '', header = {}, data }: NonNullable<TokenAnswer['response']>): void {
  OrrinMobile.logAnalyticsEvent('war', { action: 'token_refill' });
  framework.notify('tokens_purchased', 'faction_wars', msg);
  framework.notify('wars_header_change', 'faction_wars', header);
  const isMemberShown = $('#fw_user_profile_contents').length > 0;
  if (data && isMemberShown) framework.notify('tokens_gifted', 'faction_wars', { u_id: data.u_id, qty: data.token });
}
