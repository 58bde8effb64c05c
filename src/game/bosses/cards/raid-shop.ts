import { secondsFromNow } from '../../application/formatting/clock';
import { formatShort, NARROW_LIMIT } from '../../application/formatting/number-formats';
import { bossList } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import type { Frame } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { itemTile, showCountdown } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import type { RaidShop, RaidShopTier } from '../raids/shop/answers';

export interface OpenRaidShop {
  data: RaidShop;
  /** The purchase that has just been made. */
  response?: { did_purchase: boolean; offer_id: Numeric; offer_type: string };
}

const BOOST = 'boost';
const CLOCKS = [
  ['raid_shop_modal_timer_countdown', 'time_rem'],
  ['raid_shop_modal_boost_timer_countdown', 'boost_time'],
] as const;

export const raidShopCard: InlineCard<OpenRaidShop> = {
  template: 'generic_modal_template',
  vars({ data, response }, host): Frame {
    const { tokens, boost_time, has_boosts, boost_tiers, tiers } = data;
    const bought = response?.did_purchase ? response : undefined;
    const isBoost = bought?.offer_type === BOOST;
    return {
      title: ZEPLanguage.fetch('raid.raid_shop'),
      content_html: host.markup('raid_shop_template', ['card', 'raid'], {
        fifth_html: ZEPLanguage.fetch('raid.raid_shop_help_text_5'),
        tokens: formatShort(tokens),
        has_boost: numberIn(boost_time) > 0,
        boosts: flagIn(has_boosts) === false ? [] : offersIn(boost_tiers, isBoost ? bought?.offer_id : undefined),
        items: offersIn(tiers, isBoost ? undefined : bought?.offer_id),
      }),
    };
  },
  taps: {
    '.raid-shop-offer-buy-button': buyOffer,
    '.raid-shop-help-icon': showHelp,
    '.raid-shop-help-button': showHelp,
  },
  drawn(host, { data }) {
    for (const [id, time] of CLOCKS) {
      const clock = host.$(`#${id}`);
      if (clock.length) showCountdown(host, clock, secondsFromNow(data[time] ?? 0), { identifier: id });
    }
  },
};

const offersIn = (tiers: RaidShopTier[] | undefined, bought?: Numeric) =>
  listOf(tiers)
    .flatMap(({ offers }) => listOf(offers))
    .map(({ offer_id, offer_type, cost, can_buy, rarity, item: { title, image, att, def } }) => ({
      ...itemTile({ src: image, name: title, att, def }),
      offer_id,
      offer_type,
      cost: formatShort(cost, NARROW_LIMIT),
      can_buy,
      rarity,
      is_boost: offer_type === BOOST,
      purchased: Number(offer_id) === Number(bought),
    }));

async function buyOffer(host: InlineCardView, tap: ViewEvent): Promise<void> {
  const { offer_id = '', offer_type = '' } = tap.currentTarget.dataset;
  const scroll = host.$('.raid-shop-scroll-container').scrollTop() ?? 0;
  const raid_shop = await host.transact(tap, `raid_shop_purchase/${offer_type}/${offer_id}`, {
    expects: 'raid_shop',
    // Loads the list, because the banner above it shows the tokens too.
    async refresh() {
      const list = await askInBackground('load_bosses_new/raid', { repeats: true });
      if (list) bossList().purchaseRaidShopOfferResponse(list, scroll);
    },
  });
  if (raid_shop) bossList().purchaseRaidShopOfferResponse({ raid_shop }, scroll, offer_id, offer_type);
}

function showHelp(host: InlineCardView): void {
  host.$('#raid_shop_store_view, #raid_shop_help_view').toggleClass('hide');
  host.$('.raid-shop-scroll-container').scrollTop(0);
}
