import type { VarsOf } from '../../../framework/names';
import { load, OrrinMobile } from '../../application';
import { formatShort } from '../../application/formatting/number-formats';
import { quests } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import { showAdventure } from '../../cards/destinations';
import type { Frame } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { amount, itemTile } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { numberIn } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { RequiredItem } from '../answers';

export interface MissingItems {
  q_id: number | string;
  items: RequiredItem[];
  /** The quest's row, which does the quest after the purchase. */
  quest_item_view?: { doQuest(tap: undefined, bought: object[]): void };
}

export const missingItems: InlineCard<MissingItems> = {
  template: 'generic_modal_template',
  vars({ items = [] }, host): Frame {
    // The items can only be bought together, and not if one of them has to be found in a quest.
    const button = items.some(isDropped)
      ? { title: ZEPLanguage.fetch('inline_card.go_to_adventure'), class: 'ember bb_quest_drop' }
      : { title: ZEPLanguage.fetch('inline_card.buy_all'), class: 'gold bb_buy_quest_items_card' };
    return {
      title: ZEPLanguage.fetch('inline_card.missing_items'),
      content_html: host.markup('inline_card_missing_quest_items_template', 'inline_card', missingItemsVars(items)),
      buttons: [button],
    };
  },
  taps: { '.bb_buy_quest_items_card': buyQuestItems, '.bb_quest_drop': goToQuest },
};

const isMissing = ({ need }: RequiredItem): boolean => numberIn(need) > 0;
const isDropped = ({ link }: RequiredItem): boolean => link?.startsWith('quests') ?? false;

function missingItemsVars(items: RequiredItem[]): VarsOf<'inline_card_missing_quest_items_template'> {
  const missing = items.filter(isMissing);
  const sum = missing.reduce((total, { need, cost }) => total + numberIn(need) * numberIn(cost), 0);
  return {
    sum: !missing.every(isDropped) && amount('coin', coinsText(OrrinMobile.commaSplitNumber(sum))),
    items: missing.map((item) => ({
      ...itemTile({ src: item.src, name: item.name, qty: numberIn(item.need), note: priceOf(item), short: true }),
      drop: isDropped(item),
      link: item.link,
    })),
  };
}

function priceOf(item: RequiredItem): string {
  if (isDropped(item)) return ZEPLanguage.fetch('inline_card.drop_item');
  const price = coinsText(formatShort(numberIn(item.cost)));
  const upkeep = numberIn(item.upkeep);
  return upkeep ? `${price} · ${ZEPLanguage.fetch('inline_card.upkeep')} -${coinsText(formatShort(upkeep))}` : price;
}

const coinsText = (sum: string): string => `${sum} ${ZEPLanguage.fetch('inline_card.coins')}`;

async function buyQuestItems(host: InlineCardView, tap: ViewEvent, missing: MissingItems): Promise<void> {
  const answer = await host.buy(tap, () => {
    host.dismissCard();
    return sendPurchase(`do_quest_buy/${missing.q_id}`, { req_id: 'InlineCardView.buyQuestItems' });
  });
  const bought = handleAnswer(answer, true, {
    expects: ({ quest_response: purchase }) => purchase?.txn && purchase,
    refused(msg = ZEPLanguage.fetch('inline_card.nothing_bought'), { quest_response }) {
      if (quest_response?.act?.class === 'land-buy') host.render('low_income', { item: missing.items.find(isMissing) });
      else host.render('modal', msg);
      OrrinMobile.playSoundEffect('general_failure');
    },
    // The server may have sold the items before its answer got lost.
    refresh: (isLost) => isLost && quests().reload(),
  });
  if (!bought) return;
  missing.quest_item_view?.doQuest(undefined, (bought.itm_prchs && bought.items) || []);
  OrrinMobile.playSoundEffect('general_success');
}

/** Opens the quest that drops the item. The button of the whole card names no item and uses the last one. */
function goToQuest(host: InlineCardView, { currentTarget }: ViewEvent, { items }: MissingItems): void {
  const link = currentTarget.dataset.link ?? items.filter(isDropped).at(-1)?.link;
  const item = link?.split('/').at(-1)?.replace('#', '');
  host.dismissCard();
  load(`find_quest_by_item/${item}`, ({ quests, l_id, q_id }) => {
    // Without a list, the quest belongs to the current location.
    if (quests) showAdventure(quests, l_id, q_id);
    else load('load_quest/', (list) => showAdventure(list, l_id, q_id));
  });
}
