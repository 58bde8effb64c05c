import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { type Amount, amount } from '../../shell';
import { listOf, numberIn } from '../../views/server-values';
import type { PrizeKind, Validation, Winners } from '../answers';

const text = ZEPLanguage.fetch.bind(ZEPLanguage);

/** Prizes by the number of matches. Five matches win the jackpot of the draw. */
const PRIZES = [
  { match: 5 },
  { match: 4, prize: () => `50 ${text('lottery.fp')}` },
  { match: 3, prize: () => `1 ${text('lottery.free_tks')}` },
  { match: 2, prize: () => `1 ${text('lottery.fp')}` },
] as const;

/** Returns the rows of a draw's prize table, with the number of winners. */
export const prizeTable = (winners: Winners | null | undefined): object[] =>
  PRIZES.map(({ match, ...row }) => {
    const wins = numberIn(winners?.[`match_${match}`]);
    const jackpot = OrrinMobile.commaSplitNumber(Math.floor(numberIn(winners?.draw_size)));
    return { match, wins, is_won: wins > 0, prize: 'prize' in row ? row.prize() : `${jackpot} ${text('lottery.fp')}` };
  });

const formatMoney = (value: number): string =>
  value.toLocaleString('en', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** Formats each kind of prize, in display order. */
const PRIZE_LINES: Record<PrizeKind, (value: number) => Amount> = {
  offer_points: (value) => amount('favor', `${value} ${text('lottery.bonus')} ${text('lottery.fp')}s`),
  xp: (value) => amount('other', `${value} ${text('lottery.bonus')} ${text('lottery.xp')}`),
  free_ticket: (value) => ({ icon: 'icon-lottery', colour: 'gold', text: `${value} ${text('lottery.free_tickets')}` }),
  cash: (value) => amount('coin', `$${formatMoney(value)} ${text('lottery.bonus')} ${text('lottery.cash')}`),
};

export function prizesOf({ rewards }: Validation): Amount[] {
  const won = listOf(rewards);
  return Object.entries(PRIZE_LINES).flatMap(([kind, line]) =>
    won.filter(({ type }) => type === kind).map(({ value }) => line(numberIn(value))),
  );
}
