import { formatShort } from '../../application/formatting/number-formats';
import { profile, shop } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import type { Frame, FrameButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import {
  type Amount,
  acceptedResult,
  type ItemStats,
  missingFavorPoints,
  showCountdown,
  showRefusal,
  strengthChange,
} from '../../shell';
import { drawCard } from '../../shell/cards';
import { listOf, numberIn } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import { trackFavorPoints } from '../result';
import { inventory } from '../screens';
import type { ItemInfo } from './answers';
import type { InventoryItemView } from './inventory-item-view';
import { formatStrength, priceOf, totalCostOf, unavailableReason } from './ware';

declare module '../../cards/table' {
  interface InlineCards extends ItemCards {}
}
export interface ItemCards {
  inventory_item_info: ItemStrength;
}

interface ItemStrength {
  item: Item;
  player?: ItemInfo['player_stats'];
  /** The item's row in the list, where the player chooses the quantity. */
  row: InventoryItemView;
  /** Quantity of the purchase that was just made on this card. */
  bought?: number;
  /** Whether a purchase was refused. Beginners can close the card only then. */
  refused?: boolean;
}

/** `due` is the time when the offer ends. */
type Item = NonNullable<ItemInfo['item_stats']> & { due?: number };

const HIGHLIGHT = 'ftue-yellow-glow-highlight';
const TIMER = '#inventory_item_info_timer';
const NO_INCOME = 2;

/** Shows how an item would change the player's attack and defence, and sells it. */
const strengthCard: InlineCard<ItemStrength> = {
  template: 'generic_modal_template',
  vars(data, host): Frame {
    const { item, player, bought } = data;
    const isLesson = host.model.isInFtue();
    const obstacle = obstacleTo(item);
    // Beginners buy only one item. If the answer got lost, only the server's count shows that they have it.
    const hasGift = bought || (numberIn(item.own) > 0 && host.model.isOnFTUEStep('inventory_go_to_arm'));
    const vars = {
      ...item,
      att: formatStrength(item.att),
      def: formatStrength(item.def),
      own: numberIn(item.own) && formatShort(item.own),
      save: numberIn(item.save) > 0 && item.save,
      left: numberIn(item.rem) > 0 && item.rem,
      is_timed: item.due && !obstacle?.closed,
      bought,
      obstacle,
      rows: player ? strengthRowsOf(item, player) : [],
    };
    return {
      title: ZEPLanguage.fetch('inventory_item_info.title'),
      omit_close_button: isLesson && !data.refused,
      content_html: host.markup('inline_inventory_item_info_template', ['shop', 'inventory_item_info'], vars),
      buttons: [...(obstacle || (isLesson && hasGift) ? [] : buyButton(data, isLesson)), armButton(item, isLesson)],
    };
  },
  taps: { '#inventory_item_info_buy_item': buyItem, '#inventory_item_info_go_to_arming': goToArming },
  drawn(host, data) {
    const { due } = data.item;
    const done = () => drawCard(host, strengthCard, data);
    if (host.$(TIMER).length && due) showCountdown(host, TIMER, due, { done });
  },
};

export const itemCards: CardDefinitions<ItemCards> = { inventory_item_info: strengthCard };

async function buyItem(host: InlineCardView, tap: ViewEvent, data: ItemStrength): Promise<void> {
  const { item, row } = data;
  const { quantity } = row;
  const isPresent = host.trackPresence();
  const updateFavorPoints = trackFavorPoints();
  let shown: ItemStrength = { ...data, bought: undefined };
  const show = (changes: Partial<Item>, more: Partial<ItemStrength> = {}) => {
    shown = { ...shown, ...more, item: { ...shown.item, ...changes } };
    drawCard(host, strengthCard, shown);
  };
  const bought = await host.transact(tap, `do_item_buy_new/${row.itemId}/${quantity}`, {
    expects: ({ response }) => acceptedResult(response),
    draw(result, { stats }) {
      const { own = item.own, rem = item.rem } = result;
      updateFavorPoints(result);
      if (stats) inventory().updateStats(stats);
      show({ own, rem, can_buy: undefined }, { bought: quantity });
    },
    refused(msg, { response }) {
      const diff = missingFavorPoints(totalCostOf(item.cost, quantity), msg) ?? response?.diff;
      show({ can_buy: { txn_result: 0, diff, error_code: response?.error_code } }, { refused: true });
      if (!obstacleTo(shown.item)) showRefusal(msg);
    },
    async refresh() {
      await shop().refresh();
      if (!isPresent()) return;
      // The refresh has updated the row's model. If the row was removed in the meantime, keep the old counts.
      const { own = item.own, rem = item.rem } = row.model?.attributes ?? {};
      show({ own, rem });
    },
  });
  if (bought) row.showChanges(bought);
}

function goToArming(host: InlineCardView): void {
  host.dismissCard();
  profile().goToArming();
}

interface Obstacle {
  closed?: string;
  missing?: Amount;
}

/** Returns the reason why the item can't be bought. Some reasons are only known after the server refused a purchase. */
function obstacleTo(item: Item): Obstacle | undefined {
  const { can_buy, cost, tier } = item;
  const closed = unavailableReason({ ...item, tier_name: tier }, true);
  if (closed) return { closed };
  if (!can_buy || numberIn(can_buy.txn_result) !== 0) return undefined;
  if (numberIn(can_buy.diff) > 0) {
    const missing = typeof cost === 'object' ? { ...cost, price_num: can_buy.diff } : can_buy.diff;
    return { missing: priceOf(missing, 1) };
  }
  if (numberIn(can_buy.error_code) !== NO_INCOME) return undefined;
  return { missing: { icon: 'icon-cash', text: ZEPLanguage.fetch('inventory_item_info.need_income') } };
}

function buyButton({ item, row }: ItemStrength, isLesson: boolean): FrameButton[] {
  const price = priceOf(item.cost, row.quantity);
  if (!price) return [];
  const title = row.quantity > 1 ? `${price.text} ${ZEPLanguage.fetch('shop.for')} ${row.quantity}` : price.text;
  return [{ id: 'inventory_item_info_buy_item', title, icon: price.icon, class: `gold ${isLesson ? HIGHLIGHT : ''}` }];
}

function armButton({ own }: Item, isLesson: boolean): FrameButton {
  const look = numberIn(own) ? `ember ${isLesson ? HIGHLIGHT : ''}` : 'disabled';
  return { id: 'inventory_item_info_go_to_arming', title: ZEPLanguage.fetch('card.arm_item'), class: look };
}

interface StrengthRow {
  name: string;
  att?: string;
  def?: string;
  changes: { att?: Amount; def?: Amount };
}

function strengthRowsOf(item: Item, player: NonNullable<ItemInfo['player_stats']>): StrengthRow[] {
  const { pers_att, pers_def, type_strength, total_att, total_def } = player;
  // The server may send a single type without a list around it.
  const kinds = type_strength && 'type' in type_strength ? [type_strength] : listOf(type_strength);
  const text = (key: 'personal' | 'total') => ZEPLanguage.fetch(`inventory_item_info.${key}`);
  const lines = [
    { name: text('personal'), att: pers_att, def: pers_def, changes: {} },
    ...kinds.map((kind) => ({ ...kind, name: typeNameOf(kind.type), changes: changesIn(kind) })),
    { name: text('total'), att: total_att, def: total_def, changes: changesIn(item) },
  ];
  return lines.map(({ att, def, ...line }) => ({ ...line, att: formatStrength(att), def: formatStrength(def) }));
}

const TYPE_NAMES: Partial<Record<string, 'weapon' | 'armor'>> = { weapon: 'weapon', soldier: 'armor' };

function typeNameOf(type: string): string {
  const known = TYPE_NAMES[type];
  return known ? ZEPLanguage.fetch(`filter_inventory.${known}`) : type;
}

function changesIn({ att_diff, def_diff, att_diff_neg, def_diff_neg }: ItemStats): StrengthRow['changes'] {
  return {
    att: numberIn(att_diff) ? strengthChange('attack', att_diff ?? 0, att_diff_neg) : undefined,
    def: numberIn(def_diff) ? strengthChange('defence', def_diff ?? 0, def_diff_neg) : undefined,
  };
}
