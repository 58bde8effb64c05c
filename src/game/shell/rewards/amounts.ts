import { OrrinMobile } from '../../application';
import { flagIn, isTruthy, type Numeric } from '../../views/server-values';

/** Variables of `{{> amount_line_template}}`. */
export interface Amount {
  text: string;
  icon?: string;
  colour?: string;
}

/** Icon and colour of each kind of amount, the same on all screens. */
const LOOKS = {
  coin: { icon: 'icon-coin', colour: 'gold' },
  favor: { icon: 'icon-credit', colour: 'text-favor' },
  skill: { icon: 'icon-skill', colour: 'gold' },
  health: { icon: 'icon-health', colour: 'blood' },
  energy: { icon: 'icon-energy', colour: 'frost' },
  stamina: { icon: 'icon-stamina', colour: 'moss' },
  /** Experience, kills and other values without an icon. Their text contains the unit. */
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
/** Returns the colour for an icon such as "energy". */
export const iconColourOf = (icon: string): string | undefined => ICON_COLOURS[icon];

export const amount = (kind: AmountKind, text: Numeric | null): Amount => ({ ...LOOKS[kind], text: `${text ?? 0}` });

/** Formats an amount that was won or paid: `gain('coin', 1440)` shows "+1,440", and `gain('energy', -2)` shows "-2". */
export const gain = (kind: AmountKind, count: Numeric | null, unit = ''): Amount =>
  amount(kind, isFormatted(count ?? 0) ? count : `${signed(count ?? 0)} ${unit}`.trim());

type Gain = [kind: AmountKind, count: Numeric | null | undefined | false, unit?: string];

/** Formats several gains and leaves out those that are 0 or missing: `gainsOf(['coin', cash], ['other', xp, 'XP'])`. */
export const gainsOf = (...gains: Gain[]): Amount[] =>
  gains.flatMap(([kind, count, unit]) => (isTruthy(count) && valueIn(count) !== 0 ? gain(kind, count || 0, unit) : []));

/** Formats a change of the player's strength. The server may mark a loss by a flag instead of a minus sign. */
export function strengthChange(strength: 'attack' | 'defence', diff: Numeric, mark?: unknown): Amount {
  const isLoss = flagIn(mark) ?? false;
  const value = valueIn(diff);
  const text = signed(isLoss && value > 0 ? -value : diff);
  return { icon: `icon-${strength}`, colour: isLoss || value < 0 ? 'amber' : 'moss', text };
}

const valueIn = (count: unknown): number => Number(`${count}`.replace(/,/g, ''));

/** Whether the server has already added sign and unit: "+6 XP". */
const isFormatted = (count: Numeric): boolean => Number.isNaN(valueIn(count));

function signed(count: Numeric): string {
  const value = valueIn(count);
  if (Number.isNaN(value)) return `${count}`;
  return `${value < 0 ? '-' : '+'}${OrrinMobile.commaSplitNumber(Math.abs(value))}`;
}
