import { load, OrrinMobile } from '../../application';
import { quests as questList } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import type { Frame } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { showAdventure } from '../../cards/roads';
import { ZEPLanguage } from '../../plugins';
import type { ViewEvent } from '../../plugins/zep-view';
import { qSpend } from '../../shell';
import type { RequiredItem } from '../answers';
import type { QuestPurchase } from './answers';

export interface MissingItems {
  q_id: number | string;
  items: RequiredItem[];
  /** Tries again once the items are bought. */
  quest_item_view?: { doQuest(tap: undefined, bought: object[]): void };
}

export const missingItems: InlineCard<MissingItems> = {
  template: 'generic_modal_template',
  vars({ items = [] }, host): Frame {
    // The shop sells none of them as long as one is to be found elsewhere.
    const button = items.some(isDropped)
      ? { title: ZEPLanguage.fetch('inline_card.go_to_adventure'), class: 'ember bb_quest_drop' }
      : { title: ZEPLanguage.fetch('inline_card.buy_all'), class: 'gold bb_buy_quest_items_card' };
    return {
      title: ZEPLanguage.fetch('inline_card.missing_items'),
      content_html: host.markup('inline_card_missing_quest_items_template', 'inline_card', shoppingList(items)),
      buttons: [button],
    };
  },
  taps: { '.bb_buy_quest_items_card': buyQuestItems, '.bb_quest_drop': goToQuest },
};

const count = (value: unknown): number => Number.parseInt(String(value), 10) || 0;
const isMissing = ({ need }: RequiredItem): boolean => count(need) > 0;
const isDropped = ({ link }: RequiredItem): boolean => link?.startsWith('quests') ?? false;

function shoppingList(items: RequiredItem[]): object {
  const missing = items.filter(isMissing);
  return {
    is_sold: !missing.every(isDropped),
    sum: OrrinMobile.commaSplitNumber(missing.reduce((sum, { need, cost }) => sum + count(need) * count(cost), 0)),
    items: missing.map((item) => ({
      ...item,
      missing: count(item.need),
      drop: isDropped(item),
      price: OrrinMobile.commaSplitNumber(count(item.cost)),
      upkeep: count(item.upkeep),
    })),
  };
}

async function buyQuestItems(host: InlineCardView, tap: ViewEvent, wanted: MissingItems): Promise<void> {
  const options = { req_id: 'InlineCardView.buyQuestItems' };
  const answer = await host.buy(tap, () => {
    host.dismissCard();
    return qSpend(host.framework, `do_quest_buy/${wanted.q_id}`, options);
  });
  if (answer?.quest_response) questItemsPurchased(host, answer.quest_response, wanted);
}

function questItemsPurchased(host: InlineCardView, purchase: QuestPurchase, wanted: MissingItems): void {
  const { txn, itm_prchs, items = [], msg, act } = purchase;
  if (txn) {
    wanted.quest_item_view?.doQuest(undefined, itm_prchs ? items : []);
    OrrinMobile.playSoundEffect('general_success');
    return;
  }
  if (act?.class === 'land-buy') host.render('low_income', { item: wanted.items.find(isMissing) });
  else host.render('modal', msg || ZEPLanguage.fetch('inline_card.nothing_bought'));
  OrrinMobile.playSoundEffect('general_failure');
}

/** Leads to the adventure that drops the item: the one in the row, or the last of them. */
function goToQuest(host: InlineCardView, { currentTarget }: ViewEvent, { items }: MissingItems): void {
  const link = currentTarget.dataset.link ?? items.filter(isDropped).at(-1)?.link;
  const item = link?.split('/').at(-1)?.replace('#', '');
  host.dismissCard();
  load(`find_quest_by_item/${item}`, ({ quests, l_id, q_id }) => {
    if (quests) return showAdventure(quests, l_id, q_id);
    // It is in the list that the player has come from.
    OrrinMobile.setInlineContext('quest_list_view');
    if (q_id) questList().highlightQuest(q_id);
  });
}
