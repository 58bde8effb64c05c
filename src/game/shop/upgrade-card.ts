import { OrrinMobile } from '../application';
import { secondsFromNow } from '../application/formatting/clock';
import { formatShort } from '../application/formatting/number-formats';
import { shop } from '../application/navigation/screens';
import type { InlineCard } from '../cards/card';
import { type Frame, type FrameButton, priceButton } from '../cards/frames';
import type { InlineCardView } from '../cards/inline-card-view';
import type { CardDefinitions } from '../cards/table';
import { ZEPLanguage } from '../plugins';
import { type Amount, showCountdown } from '../shell';
import { isTruthy, type Numeric, numberIn } from '../views/server-values';
import type { ItemUpgrade } from './items/answers';
import type { UpgradeCost } from './land/answers';
import type { Upgrade } from './result';

declare module '../cards/table' {
  interface InlineCards extends UpgradeCards {}
}
interface UpgradeCards {
  land_upgrade: UpgradeCost & WithEndTime;
  inventory_upgrade: ItemUpgrade & WithEndTime;
}

/** `due` is the time when a running upgrade ends. */
interface WithEndTime {
  due?: number;
}

export const withEndTime = <U extends Upgrade>(upgrade: U): U & WithEndTime => {
  const left = numberIn(upgrade.remaining_upgrade_time);
  return { ...upgrade, due: left > 0 ? secondsFromNow(left) : undefined };
};

/** The differences between upgrades of land and of items. */
interface UpgradeKind<Data> {
  /** Name in the analytics. */
  name: 'land' | 'inventory';
  buttons: { now: string; later: string };
  parts(data: Data): string;
  levels(data: Data): Level[];
  improve(data: Data): void;
  improveNow(data: Data): void;
}

interface Level {
  src: string;
  /** Set for items, whose pictures must be fully visible. Pictures of land fill their frame. */
  fit?: 'object-contain';
  level: Numeric;
  brings: Amount[];
  note?: string;
}

const upgradeCard = <Data extends Upgrade & WithEndTime>(kind: UpgradeKind<Data>): InlineCard<Data> => ({
  template: 'generic_modal_template',
  screen: `inline_card_${kind.name}_upgrade`,
  vars(data, host): Frame {
    const { due, kit_qty, kits_required, cash_cost, duration, in_progress_max } = data;
    const vars = {
      levels: kind.levels(data),
      is_begun: due !== undefined,
      is_busy: due === undefined && isTruthy(in_progress_max),
      build_time: OrrinMobile.formatCountdownTime(numberIn(duration)),
      cash_cost: formatShort(cash_cost),
      is_poor: numberIn(host.model.get('cash')) < numberIn(cash_cost),
      part_path: host.getImage('land_parts'),
      parts: kind.parts(data),
      kit_qty: formatShort(kit_qty),
      kits_required,
      is_short: numberIn(kit_qty) < numberIn(kits_required),
    };
    const now = { ...priceButton(data.fp_cost, 'tall'), id: kind.buttons.now };
    return {
      title: data.name,
      content_html: host.markup('inline_card_upgrade_template', 'land', vars),
      buttons: due === undefined ? [now, regularButton(data, kind.buttons.later)] : [now],
    };
  },
  drawn(host, { due, total_upgrade_time }) {
    const total = numberIn(total_upgrade_time);
    if (!due || !total) return;
    showCountdown(host, '#land_upgrade_modal_timer', due, {
      each: (left) => showProgress(host, left, total),
      done() {
        host.$(`#${kind.buttons.now}`).addClass('disabled');
        // Show the new values of the upgraded land or item.
        shop().refresh();
      },
    });
  },
  taps: {
    [`#${kind.buttons.now}`]: (card, _tap, data) => {
      OrrinMobile.setAnalyticsScreen(`inline_card_quick_${kind.name}_upgrade`);
      card.dismissCard();
      kind.improveNow(data);
    },
    [`#${kind.buttons.later}`]: (card, _tap, data) => {
      OrrinMobile.setAnalyticsScreen(`inline_card_regular_${kind.name}_upgrade`);
      card.dismissCard();
      kind.improve(data);
    },
  },
});

function regularButton({ in_progress_max }: Upgrade, id: string): FrameButton {
  const title = ZEPLanguage.fetch('land.upgrade');
  return isTruthy(in_progress_max) ? { title, class: 'tall disabled' } : { title, class: 'tall ember', id };
}

/** Shows how much of the build time has passed. */
function showProgress(host: InlineCardView, left: number, total: number): void {
  const percent = Math.ceil(100 * (1 - left / total));
  host.$('#land_upgrade_modal_percentage').text(`${percent}${ZEPLanguage.fetch('land.complete')}`);
  host.$('#land_upgrade_progress').css('width', `${percent}%`);
}

const land = upgradeCard<UpgradeCards['land_upgrade']>({
  name: 'land',
  buttons: { now: 'bb_quick_upgrade', later: 'bb_land_upgrade' },
  parts: () => ZEPLanguage.fetch('land.prop_parts'),
  levels: ({ current, next }) =>
    [current, next].map(({ src, level, income }) => ({
      src,
      level,
      brings: [{ text: `+${formatShort(income)}`, colour: 'moss' }],
      note: ZEPLanguage.fetch('land.an_hour'),
    })),
  improve: ({ land_id }) => shop().upgradeProperty(land_id),
  improveNow: ({ land_id, fp_cost }) => shop().quickUpgradeProperty(land_id, fp_cost),
});

const item = upgradeCard<UpgradeCards['inventory_upgrade']>({
  name: 'inventory',
  buttons: { now: 'bb_quick_upgrade_inv', later: 'bb_inv_upgrade' },
  parts: ({ type }) => ZEPLanguage.fetch(type === 'soldier' ? 'inventory.soldier_parts' : 'inventory.weapon_parts'),
  levels: ({ current, next }) =>
    [current, next].map(({ src, level, atk, def }) => ({
      src,
      fit: 'object-contain',
      level,
      brings: [
        { icon: 'icon-attack', colour: 'ember', text: `${atk}` },
        { icon: 'icon-defence', colour: 'frost', text: `${def}` },
      ],
    })),
  improve: ({ inv_id }) => shop().upgradeInventory(inv_id),
  improveNow: ({ inv_id, fp_cost }) => shop().quickUpgradeInventory(inv_id, fp_cost),
});

export const upgradeCards: CardDefinitions<UpgradeCards> = { land_upgrade: land, inventory_upgrade: item };
