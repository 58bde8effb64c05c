import type { Markup } from '../../../framework/names';
import type { InlineCard } from '../../cards/card';
import { type Frame, gotItButton } from '../../cards/frames';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { safeMarkup } from '../../shell';
import { listOf, numberIn } from '../../views/server-values';
import type { LoyaltyInfo } from './answers';
import { rarityOf } from './tiers';

declare module '../../cards/table' {
  interface InlineCards extends LoyaltyCards {}
}
export interface LoyaltyCards {
  loyalty_info_modal: LoyaltyInfo;
}

const ICON = '<i class="icon-loyalty"></i>';

/** Explains the benefits of each loyalty tier. The player's own tier is unfolded. */
const tiersCard: InlineCard<LoyaltyInfo> = {
  template: 'generic_modal_template',
  vars({ user_tier, user_tier_name, tier_info_data }, host): Frame {
    const tiers = listOf(tier_info_data).map(({ tier, tier_name, loyalty_desc, bonus_desc }) => ({
      tier_name,
      bonus_desc,
      colour: rarityOf(numberIn(tier)),
      is_own: numberIn(tier) === numberIn(user_tier),
      points_html: safeMarkup(loyalty_desc).replace('%s', ICON) as Markup,
    }));
    return {
      title: ZEPLanguage.fetch('loyalty_info.title'),
      desc: ZEPLanguage.fetch('loyalty_info.desc'),
      content_html: host.markup('loyalty_tiers_template', 'loyalty_info', { user_tier_name, tiers }),
      buttons: [gotItButton()],
    };
  },
  drawn: (host) => void host.$('.loyalty-tier.own').prop('open', true),
};

export const loyaltyCards: CardDefinitions<LoyaltyCards> = { loyalty_info_modal: tiersCard };
