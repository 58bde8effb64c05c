import type { TextKey } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { LOOKS } from './looks';

interface Kind {
  title: TextKey;
  /** What the button says that brings more, and what that is paid with. */
  refill: TextKey;
  currency: 'icon-credit' | 'icon-coin';
}

const KINDS = {
  energy: {
    title: 'out_of_attribute.no_energy',
    refill: 'out_of_attribute.refill_energy',
    currency: 'icon-credit',
  },
  stamina: {
    title: 'out_of_attribute.no_stamina',
    refill: 'out_of_attribute.refill_stamina',
    currency: 'icon-credit',
  },
  health: {
    title: 'inline_card.out_of_health',
    refill: 'inline_card.heal_for',
    currency: 'icon-coin',
  },
  tokens: {
    title: 'out_of_attribute.no_tokens',
    refill: 'out_of_attribute.buy_tokens',
    currency: 'icon-credit',
  },
} as const satisfies Record<string, Kind>;

interface Shortage {
  /** What it was needed for. */
  copy: TextKey;
  /** Nothing when it is free. */
  price?: string | false;
  /** How many the button brings, where it says so. */
  amount?: number | string;
}

/** Says what the player is out of, with the button that brings more: `bb_buy_energy_inline_card` or alike. */
export function shortage(kind: keyof typeof KINDS, { copy, price, amount = '' }: Shortage): object {
  const { title, refill, currency } = KINDS[kind];
  const text = ZEPLanguage.fetch(refill).replace('%s', String(amount));
  return {
    ...LOOKS[kind],
    type: kind,
    title: ZEPLanguage.fetch(title),
    copy: ZEPLanguage.fetch(copy),
    refill: { button: `bb_buy_${kind}_inline_card`, text, currency, price },
  };
}

export const favorPoints = (price?: number | string): string =>
  price === undefined ? '' : `${price} ${ZEPLanguage.fetch('global.credit')}`;
