import { battlePass } from '../../application/navigation/screens';
import { continueButton, type Frame, priceButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { showSaleRefusal } from '../../shell';
import { percentOf } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import type { BattlePassAnswer, SeasonInfo } from '../answers';

declare module '../../cards/table' {
  interface InlineCards extends BattlePassCards {}
}

export interface BattlePassCards {
  battle_pass_unlock_next_tier: TierUnlock;
  battle_pass_info_modal: SeasonInfo & { banner?: string };
  battle_pass_challenge_info_modal: object;
}

/** Data of the card that sells the next tier. `next_tier` is false on the last one. */
type TierUnlock = { next_tier: number | false } & Pick<
  BattlePassAnswer,
  'curr_tier' | 'curr_xp_to_tier' | 'total_xp_to_tier' | 'needed_xp_to_tier' | 'unlock_tier_fp_cost'
>;

export const battlePassCards: CardDefinitions<BattlePassCards> = {
  battle_pass_unlock_next_tier: {
    template: 'generic_modal_template',
    vars: (step, host): Frame => ({
      title: ZEPLanguage.fetch('battle_pass_unlock_next_tier_modal.title'),
      desc: ZEPLanguage.fetch('battle_pass_unlock_next_tier_modal.desc'),
      content_html: host.markup(
        'inline_card_battle_pass_unlock_next_tier_modal_template',
        'battle_pass_unlock_next_tier_modal',
        { ...step, percent: percentOf(step.curr_xp_to_tier, step.total_xp_to_tier) },
      ),
      buttons: [
        { ...priceButton(step.unlock_tier_fp_cost, 'bp-unlock-tier'), data: { key: 'tier', value: step.curr_tier } },
      ],
    }),
    taps: { '.bp-unlock-tier': unlockTier },
  },
  battle_pass_info_modal: {
    template: 'generic_modal_template',
    vars: (season, host): Frame => ({
      title: season.title,
      desc: season.subtitle,
      content_html: host.framework.html('battle_pass_info_modal_template', season),
      buttons: [continueButton('frost')],
    }),
  },
  battle_pass_challenge_info_modal: {
    template: 'generic_modal_template',
    vars: (_, host): Frame => ({
      title: ZEPLanguage.fetch('battle_pass_challenge_modal.title'),
      desc: ZEPLanguage.fetch('battle_pass_challenge_modal.desc'),
      content_html: host.markup('battle_pass_challenges_modal_template', 'battle_pass_challenge_modal'),
      buttons: [continueButton('frost')],
    }),
  },
};

function unlockTier(card: InlineCardView, tap: ViewEvent, step: TierUnlock): void {
  const isPresent = card.trackPresence();
  card.transact(tap, `unlock_battle_pass_tier/${step.curr_tier}`, {
    expects: 'txn',
    draw: () => {
      card.dismissCard();
      battlePass().showRewards();
    },
    refused: (msg) => {
      // The card would cover the notice.
      card.dismissCard();
      showSaleRefusal(step.unlock_tier_fp_cost, msg);
    },
    toast: () => ZEPLanguage.fetch('battle_pass_unlock_next_tier_modal.unlocked'),
    refresh: () => {
      // The card's data may be outdated.
      if (isPresent()) card.dismissCard();
      battlePass().refresh();
    },
  });
}
