import type { NoData } from '../../../framework/events';
import { listOf } from '../../application/list-of';
import { header } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { asking } from '../asking';
import type { InlineCardView } from '../inline-card-view';
import { goToBattleList, goToChallengeList } from '../roads';
import type { Family } from '../table';
import type { RefillQuote } from './answers';
import { preBuyEnergy, useBoost } from './purchases';

declare module '../table' {
  interface InlineCards extends RefillCards {}
}

export interface RefillCards {
  no_energy: NoData;
}

export const refills: Family<RefillCards> = {
  no_energy: asking('do_get_energy_cost_and_boosts/', {
    template: 'inline_card_out_of_attribute_template',
    texts: 'out_of_attribute',
    vars: outOfEnergy,
    taps: {
      '#bb_buy_energy_inline_card': preBuyEnergy,
      '.bb_use_boost': useBoost,
      '#bb_do_battle': goToBattleList,
      '#bb_do_challenge': goToChallengeList,
    },
    drawn: explainFavorPoints,
  }),
};

const FIGHTS = { button: 'bb_do_battle', icon: 'icon-stamina', text: 'Battle Chieftains' };
const CHALLENGES = { button: 'bb_do_challenge', icon: 'icon-key', text: 'Do Challenges' };

/** The cheapest way on: a boost that an ally has sent, else a refill. Beginners hear what else there is to do. */
function outOfEnergy(quote: RefillQuote, { framework, model }: InlineCardView): object {
  const { cost, free_refill, show_tips, can_do_challenge, boosts } = quote;
  const usable = boosts?.energy_blocked ? [] : listOf(boosts?.energy);
  const other = Number(model.get('st')) > 0 ? FIGHTS : can_do_challenge && CHALLENGES;
  const until = String(framework.config('ftue_free_refill_lvl'));
  return {
    cost: cost?.cost,
    free_refill,
    free_boost_refill: ZEPLanguage.fetch('inline_card.free_boost_refill_en').replace('%s', until),
    boost: usable.at(-1),
    boost_count: usable.length,
    other: (free_refill || show_tips) && other,
  };
}

/** Once, when refills begin to cost something. */
function explainFavorPoints({ framework, model }: InlineCardView): void {
  const isBeginner = Number(model.get('lvl')) < framework.config('ftue_free_refill_lvl');
  if (!isBeginner && !framework.isFlagSet('ftue_fp_tutorial')) header().renderFPTutorialModal('en');
}
