import type { TextKey } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { ATTRIBUTE_ICONS } from './attribute-icons';

interface Kind {
  title: TextKey;
  /** Label of the refill button, and the icon of its currency. */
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
  /** Text that says what the player can't do. */
  copy: TextKey;
  /** Formatted price. Missing if the refill is free. */
  price?: string | false;
  /** Number of points in the refill, for labels that mention it. */
  amount?: number | string;
}

/** Returns the template variables of a card for a missing attribute, with a button like `bb_buy_energy_inline_card`. */
export function shortageVars(kind: keyof typeof KINDS, { copy, price, amount = '' }: Shortage): object {
  const { title, refill, currency } = KINDS[kind];
  const text = ZEPLanguage.fetch(refill).replace('%s', String(amount));
  return {
    ...ATTRIBUTE_ICONS[kind],
    type: kind,
    title: ZEPLanguage.fetch(title),
    copy: ZEPLanguage.fetch(copy),
    refill: { button: `bb_buy_${kind}_inline_card`, text, currency, price },
  };
}

export const formatFavorPoints = (price?: number | string): string =>
  price === undefined ? '' : `${price} ${ZEPLanguage.fetch('global.credit')}`;
