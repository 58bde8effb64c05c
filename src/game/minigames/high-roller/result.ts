import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { type Amount, amount, gainsOf, type OutcomeColor } from '../../shell';
import { listOf, numberIn } from '../../views/server-values';
import type { ToastText } from '../../views/transactions';
import type { ZEPView } from '../../views/zep-view';
import type { ClearedTable, HandAnswer } from './answers';
import { bonusIn, type Call, type Outcome, outcomeOf } from './hand';

const COLORS: Record<Outcome, OutcomeColor> = { win: 'moss', lose: 'ember', draw: 'gold' };
const TEXTS = 'minigame_highroller';

interface Hand {
  call: Call;
  wager: number;
  game_name: string;
}

/** Returns the result of a hand as markup: a strip with the guess, and below it the winnings or the final bonus. */
export function resultOf(view: ZEPView, answer: HandAnswer, hand: Hand): string {
  const outcome = outcomeOf(answer);
  const isDraw = outcome === 'draw';
  const strip = {
    color: COLORS[outcome],
    icon: !isDraw && (hand.call === 'higher' ? 'icon-arrow-up' : 'icon-arrow-down'),
    call: view.getText(`${TEXTS}.${isDraw ? 'draw' : hand.call}`),
    outcome: view.getText(`${TEXTS}.strip_${outcome}`),
  };
  const bonus = bonusIn(answer);
  const panel = bonus ? bonusPanel(view, bonus, hand) : handPanel(view, answer, hand);
  return view.markup('highroller_player_response_template', TEXTS, strip) + panel;
}

/**
 * Returns a text such as "You Lose! Your Card Was Lower.", which says how the cards compare, whatever the player has
 * guessed.
 */
const handMessage =
  (call: Call) =>
  (answer: HandAnswer): string => {
    const outcome = outcomeOf(answer);
    const message = ZEPLanguage.fetch(`${TEXTS}.${outcome}_resp`);
    const place = (outcome === 'win') === (call === 'higher') ? 'higher' : 'lower';
    return outcome === 'draw' ? `${message}.` : `${message} ${ZEPLanguage.fetch(`${TEXTS}.${place}`)}.`;
  };

/** Returns the toast for players who have left the game before the hand was decided. */
export const handToast =
  (call: Call) =>
  (answer: HandAnswer): ToastText => {
    const message = handMessage(call)(answer);
    return outcomeOf(answer) === 'lose' ? { failure: message } : message;
  };

function handPanel(view: ZEPView, answer: HandAnswer, { call, wager }: Hand): Markup {
  const outcome = outcomeOf(answer);
  const has_won = outcome === 'win';
  const spent = { ...amount('spent', `-${wager} ${view.getText(`${TEXTS}.chips`)}`), icon: 'icon-chip' };
  const won = has_won ? gainsIn(answer.payout?.response_array ?? {}) : [];
  return view.markup('highroller_panel_response_template', TEXTS, {
    color: COLORS[outcome],
    message: handMessage(call)(answer),
    has_won,
    gains: outcome === 'draw' ? [] : [...won, spent],
  });
}

const bonusPanel = (view: ZEPView, bonus: ClearedTable, { game_name }: Hand): Markup =>
  view.markup('highroller_panel_response_clear', TEXTS, {
    game_name,
    items: listOf(bonus.items).map(({ cdn_url = '', src, name }) => ({ src: cdn_url + src, name })),
    gains: gainsIn(bonus),
  });

function gainsIn({ cash, fps, xp }: ClearedTable): Amount[] {
  const coins = OrrinMobile.commaSplitNumber(OrrinMobile.formatNumber(numberIn(cash)));
  return [
    ...(numberIn(cash) ? [amount('coin', `+${coins} ${ZEPLanguage.fetch(`${TEXTS}.cash`)}`)] : []),
    ...gainsOf(['favor', fps, ZEPLanguage.fetch(`${TEXTS}.fp`)], ['other', xp, ZEPLanguage.fetch(`${TEXTS}.xp`)]),
  ];
}
