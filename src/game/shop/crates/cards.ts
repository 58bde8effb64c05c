import type { InlineCard } from '../../cards/card';
import { type Frame, type FrameButton, gotItButton, priceButton, prizeCard } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { itemTile, type Prize, pictureUrlOf, RARITIES, showOfferRefusal } from '../../shell';
import { flagIn, isTruthy, listOf, type Numeric } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import type { CrateInfo, CrateResult, NextCrates, OpenedCrate } from './answers';
import { buyCrate, isOpened } from './buying';

declare module '../../cards/table' {
  interface InlineCards extends CrateCards {}
}
export interface CrateCards {
  crate_info_modal: CrateInfo;
  crate_items_history_modal: OpenedCrate;
  crate_purchase_response: CrateResult;
}

const MASTER_CRATES = [3, 6];

const openedCrate = prizeCard<CrateResult>((result, host) => ({
  title: ZEPLanguage.fetch('crate.congratulations'),
  msg: ZEPLanguage.fetch('crate.awarded'),
  source: crateNameOf(result.crate_month, result.crate_name),
  prizes: prizesOf(result, host),
  buttons: nextCrateButtons(result),
}));

/** Shows the contents of a new crate. If the result is a refusal, the card closes and a notice gives the reason. */
const purchaseCard: InlineCard<CrateResult> = {
  ...openedCrate,
  taps: { '.buy-crate': buyNextCrate },
  drawn(host, result) {
    if (isOpened(result)) {
      openedCrate.drawn(host, result);
      host.$('.best')[0]?.scrollIntoView({ inline: 'center', block: 'nearest' });
      return;
    }
    host.dismissCard(true);
    showOfferRefusal(result.cost, result.msg);
  },
};

const infoCard: InlineCard<CrateInfo> = {
  template: 'generic_modal_template',
  vars(info, host): Frame {
    const { crate_title, crate_month, crate_tier, crate_1_id } = info;
    const tiers = listOf(info.tiers).map((tier) => ({
      ...tier,
      items: listOf(tier.items).map((item) => ({ ...item, ...itemTile(item) })),
    }));
    const is_master = MASTER_CRATES.includes(Number(crate_1_id));
    const vars = { ...info, tiers, is_master, source: crateNameOf(crate_month, crate_tier) };
    return {
      title: crateNameOf(crate_title),
      content_html: host.markup('crate_info_template', 'crate', vars),
      buttons: nextCrateButtons(info),
    };
  },
  taps: { '.buy-crate': buyNextCrate },
};

const historyCard: InlineCard<OpenedCrate> = {
  template: 'generic_modal_template',
  vars(crate, host): Frame {
    const items = listOf(crate.items).map(({ img, title, sub_title, ...item }) => ({
      ...itemTile({ ...item, src: pictureUrlOf(img), note: [title, sub_title].filter(Boolean).join(' · ') }),
      can_arm: !flagIn(crate.hide_arm),
    }));
    return {
      title: ZEPLanguage.fetch('crate.contents_title'),
      content_html: host.markup('opened_crate_template', ['crate', 'card'], { ...crate, items }),
      buttons: [gotItButton()],
    };
  },
};

export const crateCards: CardDefinitions<CrateCards> = {
  crate_info_modal: infoCard,
  crate_items_history_modal: historyCard,
  crate_purchase_response: purchaseCard,
};

/** Returns a name such as "October Master Crate". */
const crateNameOf = (...words: (string | undefined)[]): string =>
  [...words, ZEPLanguage.fetch('crate.crate')].filter(Boolean).join(' ');

// --- contents

/** Returns the contents of a crate, with the rarest prize in the middle. */
function prizesOf({ payout, hide_arm }: CrateResult, host: InlineCardView): Prize[] {
  const items = listOf(payout).map(({ class: colour, rarity: word, ...item }) => {
    const rarity = rarityOf(word) ?? rarityOf(colour);
    return { ...item, rarity, note: rarity ? undefined : word };
  });
  const rank = ({ rarity }: Prize): number => RARITIES.indexOf(rarity ?? '');
  const best = items.reduce<Prize | undefined>(
    (one, other) => (one && rank(one) >= rank(other) ? one : other),
    undefined,
  );
  const prizes = items.map((item): Prize => {
    const colour = item === best ? 'ember' : 'frost';
    const below_html = isTruthy(hide_arm) ? undefined : host.markup('arm_prize_template', 'card', { colour });
    return { ...item, best: item === best, below_html };
  });
  const others = prizes.filter((prize) => !prize.best);
  const middle = Math.floor(others.length / 2);
  return [...others.slice(0, middle), ...prizes.filter((prize) => prize.best), ...others.slice(middle)];
}

/** Returns the game's name of a rarity, or undefined if the server sends one that the game doesn't know. */
const rarityOf = (word = ''): string | undefined => RARITIES.find((rarity) => rarity === word.toLowerCase());

// --- buying the next crate

const nextOffersOf = (next: NextCrates): { id?: Numeric; cost?: Numeric; qty?: Numeric }[] =>
  [
    { id: next.crate_1_id, cost: next.crate_1_cost, qty: next.crate_1_qty },
    { id: next.crate_2_id, cost: next.crate_2_cost, qty: next.crate_2_qty },
  ].filter(({ id, cost }) => id && cost);

const nextCrateButtons = (next: NextCrates): FrameButton[] =>
  nextOffersOf(next).map(({ id = '', cost = '', qty = 1 }) => ({
    ...priceButton(cost, 'buy-crate'),
    badge: `x${qty}`,
    data: { key: 'offer', value: id },
  }));

function buyNextCrate(host: InlineCardView, tap: ViewEvent, next: NextCrates): void {
  const { offer = '' } = tap.currentTarget.dataset;
  const { cost = 0 } = nextOffersOf(next).find(({ id }) => `${id}` === offer) ?? {};
  buyCrate(host, tap, offer, cost);
}
