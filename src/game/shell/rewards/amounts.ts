import { OrrinMobile } from '../../application';
import { flagIn, isTruthy, type Numeric } from '../../views/server-values';

/** What `{{> amount_line_template}}` draws. */
export interface Amount {
  text: string;
  icon?: string;
  colour?: string;
}

/** Each kind looks the same wherever it is paid or won. */
const LOOKS = {
  coin: { icon: 'icon-coin', colour: 'gold' },
  favor: { icon: 'icon-credit', colour: 'text-favor' },
  skill: { icon: 'icon-skill', colour: 'gold' },
  health: { icon: 'icon-health', colour: 'blood' },
  energy: { icon: 'icon-energy', colour: 'frost' },
  stamina: { icon: 'icon-stamina', colour: 'moss' },
  /** Experience, kills and the like, which have no icon: the unit says it. */
  other: { icon: '', colour: '' },
  spent: { icon: '', colour: 'spent' },
};
type AmountKind = keyof typeof LOOKS;

const ICON_COLOURS: Partial<Record<string, string>> = {
  energy: 'frost',
  stamina: 'moss',
  health: 'blood',
  cash: 'gold',
};
/** Of what an icon stands for. */
export const iconColourOf = (icon: string): string | undefined => ICON_COLOURS[icon];

export const amount = (kind: AmountKind, text: Numeric | null): Amount => ({ ...LOOKS[kind], text: `${text ?? 0}` });

/** What was won or paid: `gain('coin', 1440)` reads "+1,440", `gain('energy', -2)` "-2". */
export const gain = (kind: AmountKind, count: Numeric | null, unit = ''): Amount =>
  amount(kind, isFormatted(count ?? 0) ? count : `${signed(count ?? 0)} ${unit}`.trim());

type Gain = [kind: AmountKind, count: Numeric | null | undefined | false, unit?: string];

/** Several of them, as far as there is any: `gainsOf(['coin', cash], ['other', xp, 'XP'])`. */
export const gainsOf = (...gains: Gain[]): Amount[] =>
  gains.flatMap(([kind, count, unit]) => (isTruthy(count) && valueIn(count) !== 0 ? gain(kind, count || 0, unit) : []));

/** What arming something changes in the player's strength. The server may say the loss in a mark of its own. */
export function strengthChange(strength: 'attack' | 'defence', diff: Numeric, mark?: unknown): Amount {
  const isLoss = flagIn(mark) ?? false;
  const value = valueIn(diff);
  const text = signed(isLoss && value > 0 ? -value : diff);
  return { icon: `icon-${strength}`, colour: isLoss || value < 0 ? 'amber' : 'moss', text };
}

const valueIn = (count: unknown): number => Number(`${count}`.replace(/,/g, ''));

/** The server has written sign and unit already: "+6 XP". */
const isFormatted = (count: Numeric): boolean => Number.isNaN(valueIn(count));

function signed(count: Numeric): string {
  const value = valueIn(count);
  if (Number.isNaN(value)) return `${count}`;
  return `${value < 0 ? '-' : '+'}${OrrinMobile.commaSplitNumber(Math.abs(value))}`;
}
