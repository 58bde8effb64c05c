import { OrrinMobile } from '../../application';
import { shop } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import { type Frame, type FrameButton, spend } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { Family } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { countDown, numberIn } from '../../shell';
import { shorten } from '../items/ware';
import type { UpgradeCost } from './answers';

declare module '../../cards/table' {
  interface InlineCards extends LandCards {}
}
export interface LandCards {
  land_upgrade: LandUpgrade;
}

/** `due` is when the builders will be done, if they are at it. */
type LandUpgrade = UpgradeCost & { due?: number };

const upgradeCard: InlineCard<LandUpgrade> = {
  template: 'generic_modal_template',
  screen: 'inline_card_land_upgrade',
  vars(data, host): Frame {
    const { name, due, current, next, kit_qty, kits_required, cash_cost, duration, in_progress_max } = data;
    const vars = {
      levels: [current, next].map((level) => ({ ...level, income: OrrinMobile.commaSplitNumber(level.income) })),
      is_begun: due !== undefined,
      is_busy: due === undefined && in_progress_max,
      build_time: OrrinMobile.formatCountdownTime(numberIn(duration)),
      cash_cost: shorten(numberIn(cash_cost)),
      part_path: host.getImage('land_parts'),
      kit_qty,
      kits_required,
      is_short: numberIn(kit_qty) < numberIn(kits_required),
    };
    const quick = { ...spend(data.fp_cost, 'tall'), id: 'bb_quick_upgrade' };
    const buttons = due === undefined ? [quick, regularButton(data)] : [quick];
    return { title: name, content_html: host.markup('inline_card_upgrade_land', 'land', vars), buttons };
  },
  drawn(host, { due, total_upgrade_time }) {
    const total = numberIn(total_upgrade_time);
    if (!due || !total) return;
    countDown(host, '#land_upgrade_modal_timer', due, {
      each: (left) => showProgress(host, left, total),
      done() {
        host.$('#bb_quick_upgrade').addClass('disabled');
        // It brings more from now on.
        shop().showLand();
      },
    });
  },
  taps: {
    '#bb_quick_upgrade': (card, _tap, { land_id, fp_cost }) => {
      OrrinMobile.setAnalyticsScreen('inline_card_quick_land_upgrade');
      card.dismissCard();
      shop().quickUpgradeProperty(land_id, fp_cost);
    },
    '#bb_land_upgrade': (card, _tap, { land_id }) => {
      OrrinMobile.setAnalyticsScreen('inline_card_regular_land_upgrade');
      card.dismissCard();
      shop().upgradeProperty(land_id);
    },
  },
};

export const landCards: Family<LandCards> = { land_upgrade: upgradeCard };

function regularButton({ in_progress_max }: LandUpgrade): FrameButton {
  const title = ZEPLanguage.fetch('land.upgrade');
  return in_progress_max ? { title, class: 'tall disabled' } : { title, class: 'tall ember', id: 'bb_land_upgrade' };
}

/** The part of the time that has passed. */
function showProgress(host: InlineCardView, left: number, total: number): void {
  const percent = Math.ceil(100 * (1 - left / total));
  host.$('#land_upgrade_modal_percentage').text(`${percent}${ZEPLanguage.fetch('land.complete')}`);
  host.$('#land_upgrade_progress').css('width', `${percent}%`);
}
