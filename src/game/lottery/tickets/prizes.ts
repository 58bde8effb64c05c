import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { type Amount, amount } from '../../shell';
import { listOf, numberIn } from '../../views/server-values';
import type { PrizeKind, Validation, Winners } from '../answers';

const text = ZEPLanguage.fetch.bind(ZEPLanguage);

/** What so many right numbers win. The jackpot is what its draw had. */
const PRIZES = [
  { match: 5 },
  { match: 4, prize: () => `50 ${text('lottery.fp')}` },
  { match: 3, prize: () => `1 ${text('lottery.free_tks')}` },
  { match: 2, prize: () => `1 ${text('lottery.fp')}` },
] as const;

/** The table of a draw: how many have won what. */
export const prizeTable = (winners: Winners | null | undefined): object[] =>
  PRIZES.map(({ match, ...row }) => {
    const wins = numberIn(winners?.[`match_${match}`]);
    const jackpot = OrrinMobile.commaSplitNumber(Math.floor(numberIn(winners?.draw_size)));
    return { match, wins, is_won: wins > 0, prize: 'prize' in row ? row.prize() : `${jackpot} ${text('lottery.fp')}` };
  });

const inMoney = (value: number): string =>
  value.toLocaleString('en', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** How each kind of prize reads, in this order. */
const LINES: Record<PrizeKind, (value: number) => Amount> = {
  offer_points: (value) => amount('favor', `${value} ${text('lottery.bonus')} ${text('lottery.fp')}s`),
  xp: (value) => amount('other', `${value} ${text('lottery.bonus')} ${text('lottery.xp')}`),
  free_ticket: (value) => ({ icon: 'icon-lottery', colour: 'gold', text: `${value} ${text('lottery.free_tickets')}` }),
  cash: (value) => amount('coin', `$${inMoney(value)} ${text('lottery.bonus')} ${text('lottery.cash')}`),
};

export function prizesOf({ rewards }: Validation): Amount[] {
  const won = listOf(rewards);
  return Object.entries(LINES).flatMap(([kind, line]) =>
    won.filter(({ type }) => type === kind).map(({ value }) => line(numberIn(value))),
  );
}
