import type { TextKey } from '../../../framework/names';
import { header } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { flagIn, listOf, type Numeric } from '../../views/server-values';
import type { InlineCard } from '../card';
import { goToBattleList, goToChallengeList, goToQuestList } from '../destinations';
import type { InlineCardView } from '../inline-card-view';
import type { RefillKind, RefillQuote } from './answers';
import { buyRefill, useBoost } from './purchases';
import { formatFavorPoints, shortageVars } from './shortage';

const text = (key: TextKey): string => ZEPLanguage.fetch(key);

/** The attribute's key in the player's record, and an activity that uses the other attribute. */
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

interface OutOfOptions {
  /** Leaves out free refills, suggested activities and the explanation of favor points. */
  omitBeginnerHelp?: true;
  /** Shows the button that changes the attack type. */
  can_swap?: true;
  layer?: string;
}

/** Makes a card that offers a boost from an ally or a refill. It may also suggest another activity. */
export function outOfCard(kind: RefillKind, copy: TextKey, options: OutOfOptions = {}): InlineCard<RefillQuote> {
  const { omitBeginnerHelp, can_swap, layer } = options;
  return {
    template: 'inline_card_out_of_attribute_template',
    texts: 'out_of_attribute',
    layer,
    vars: (quote, host) => ({
      ...shortageVars(kind, {
        copy,
        price: (omitBeginnerHelp || !flagIn(quote.free_refill)) && formatFavorPoints(quote.cost?.cost),
      }),
      boost: boostIn(quote, kind),
      can_swap,
      ...(!omitBeginnerHelp && tips(quote, kind, host)),
    }),
    taps: {
      [`#bb_buy_${kind}_inline_card`]: (host, tap, { free_refill }) =>
        buyRefill(host, tap, kind, !omitBeginnerHelp && flagIn(free_refill)),
      '.bb_use_boost': (host, tap) => useBoost(host, tap, kind),
      '#bb_do_battle': goToBattleList,
      '#bb_do_quest': goToQuestList,
      '#bb_do_challenge': goToChallengeList,
      '#bb_change_attack_type_card': swapAttackType,
    },
    drawn: (host, { cost }) => void (!omitBeginnerHelp && explainFavorPoints(host, KINDS[kind].stat, cost?.cost)),
  };
}

/** Returns the latest boost, with the number of all. */
function boostIn({ boosts }: RefillQuote, kind: RefillKind): object | undefined {
  const usable = flagIn(boosts?.[`${kind}_blocked`]) ? [] : listOf(boosts?.[kind]);
  const boost = usable.at(-1);
  return boost && { ...boost, count: usable.length, text: text(`out_of_attribute.use_${kind}_boost`) };
}

function tips(
  { free_refill, show_tips, can_do_challenge }: RefillQuote,
  kind: RefillKind,
  host: InlineCardView,
): object {
  const { stat, other } = KINDS[kind];
  // Not in the tutorial: the player couldn't get back to the lesson.
  const alternative =
    !host.model.isInFtue() && (Number(host.model.get(other.stat)) > 0 ? other : flagIn(can_do_challenge) && CHALLENGES);
  const until = String(host.framework.config('ftue_free_refill_lvl'));
  return {
    free: flagIn(free_refill) && text(`inline_card.free_boost_refill_${stat}`).replace('%s', until),
    other: (flagIn(free_refill) || flagIn(show_tips)) &&
      alternative && { ...alternative, text: text(alternative.text), tip: text(`out_of_attribute.instead_of_${kind}`) },
  };
}

/** Explains favor points once, when the player's refills are no longer free. */
function explainFavorPoints({ framework, model }: InlineCardView, stat: 'en' | 'st', cost?: Numeric): void {
  const isBeginner = Number(model.get('lvl')) < framework.config('ftue_free_refill_lvl');
  if (!isBeginner && !framework.isFlagSet('ftue_fp_tutorial')) header().renderFPTutorialModal(stat, cost);
}

/** Closes the card and lets the boss battle select another attack type. */
function swapAttackType(host: InlineCardView): void {
  host.dismissCard();
  host.framework.trigger('swap_attack_type');
}
