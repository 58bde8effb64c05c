import type { TextKey } from '../../../framework/names';
import { header } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { flagIn, listOf, type Numeric } from '../../views/server-values';
import type { InlineCard } from '../card';
import { goToBattleList, goToChallengeList, goToQuestList } from '../destinations';
import type { InlineCardView } from '../inline-card-view';
import type { Refilled, RefillQuote } from './answers';
import { buyRefill, useBoost } from './purchases';
import { favorPoints, shortage } from './shortage';

const text = (key: TextKey): string => ZEPLanguage.fetch(key);

/** How the player's record calls it, and what else there is to do without it. */
const KINDS = {
  energy: {
    stat: 'en',
    other: {
      stat: 'st',
      button: 'bb_do_battle',
      look: 'moss',
      icon: 'icon-stamina',
      text: 'out_of_attribute.do_battle',
    },
  },
  stamina: {
    stat: 'st',
    other: { stat: 'en', button: 'bb_do_quest', look: 'frost', icon: 'icon-energy', text: 'out_of_attribute.do_quest' },
  },
} as const;
const CHALLENGES = {
  button: 'bb_do_challenge',
  look: 'gold',
  icon: 'icon-key',
  text: 'out_of_attribute.do_challenge',
} as const;

interface Manner {
  /** Nothing for beginners: no free refill, no other things to do, no word on favor points. */
  isPlain?: true;
  /** A weaker attack is a way on, too. */
  can_swap?: true;
  layer?: string;
}

/** The cheapest way to more: a boost that an ally has sent, else a refill. Beginners hear what else there is to do. */
export function outOf(kind: Refilled, copy: TextKey, manner: Manner = {}): InlineCard<RefillQuote> {
  const { isPlain, can_swap, layer } = manner;
  return {
    template: 'inline_card_out_of_attribute_template',
    texts: 'out_of_attribute',
    layer,
    vars: (quote, host) => ({
      ...shortage(kind, { copy, price: (isPlain || !flagIn(quote.free_refill)) && favorPoints(quote.cost?.cost) }),
      boost: boostIn(quote, kind),
      can_swap,
      ...(!isPlain && tips(quote, kind, host)),
    }),
    taps: {
      [`#bb_buy_${kind}_inline_card`]: (host, tap, { free_refill }) =>
        buyRefill(host, tap, kind, !isPlain && flagIn(free_refill)),
      '.bb_use_boost': (host, tap) => useBoost(host, tap, kind),
      '#bb_do_battle': goToBattleList,
      '#bb_do_quest': goToQuestList,
      '#bb_do_challenge': goToChallengeList,
      '#bb_change_attack_type_card': swapAttackType,
    },
    drawn: (host, { cost }) => void (!isPlain && explainFavorPoints(host, KINDS[kind].stat, cost?.cost)),
  };
}

/** The one that came last is offered. */
function boostIn({ boosts }: RefillQuote, kind: Refilled): object | undefined {
  const usable = flagIn(boosts?.[`${kind}_blocked`]) ? [] : listOf(boosts?.[kind]);
  const boost = usable.at(-1);
  return boost && { ...boost, count: usable.length, text: text(`out_of_attribute.use_${kind}_boost`) };
}

function tips({ free_refill, show_tips, can_do_challenge }: RefillQuote, kind: Refilled, host: InlineCardView): object {
  const { stat, other } = KINDS[kind];
  // Nothing leads back from there to a lesson.
  const way =
    !host.model.isInFtue() && (Number(host.model.get(other.stat)) > 0 ? other : flagIn(can_do_challenge) && CHALLENGES);
  const until = String(host.framework.config('ftue_free_refill_lvl'));
  return {
    free: flagIn(free_refill) && text(`inline_card.free_boost_refill_${stat}`).replace('%s', until),
    other: (flagIn(free_refill) || flagIn(show_tips)) &&
      way && { ...way, text: text(way.text), tip: text(`out_of_attribute.instead_of_${kind}`) },
  };
}

/** Once, when refills begin to cost something. */
function explainFavorPoints({ framework, model }: InlineCardView, stat: 'en' | 'st', cost?: Numeric): void {
  const isBeginner = Number(model.get('lvl')) < framework.config('ftue_free_refill_lvl');
  if (!isBeginner && !framework.isFlagSet('ftue_fp_tutorial')) header().renderFPTutorialModal(stat, cost);
}

/** The boss battle waits for it with its other attacks. */
function swapAttackType(host: InlineCardView): void {
  host.dismissCard();
  host.framework.trigger('swap_attack_type');
}
