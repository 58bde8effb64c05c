import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { type Pace, repeatWhileHeld } from './repeat-while-held';

export { type Pace, repeatWhileHeld } from './repeat-while-held';

export interface AmountOptions {
  value: number;
  min: number;
  max: number;
  /** Change per tap. The last step may be smaller, to stay within `min` and `max`. */
  step?: number;
  /** Formats the value. To choose from a list, let the value be an index: `(index) => DAYS[index]`. */
  text?(value: number): string | number;
  onChange?(value: number): void;
  pace?: Pace;
  /** Element ids of the two buttons and of the amount between them. */
  ids?: { less?: string; value?: string; more?: string };
  classes?: { less: string; more: string };
}

/** Draws an amount with a minus and a plus button. Returns a function that reads the amount. */
export function chooseAmount(
  place: JQuery,
  { step = 1, text = String, pace, ids, classes, ...options }: AmountOptions,
) {
  const { min, max, onChange } = options;
  let { value } = options;
  place.html(OrrinMobile.framework.html('amount_template', { ids, classes }));
  const [less, more] = place.find('.button');
  const show = () => {
    place.find('output').text(text(value));
    $(less ?? []).toggleClass('disabled', value <= min);
    $(more ?? []).toggleClass('disabled', value >= max);
  };
  const changeBy = (change: number) => () => {
    const next = Math.max(min, Math.min(max, value + change));
    if (next === value) return false;
    value = next;
    show();
    onChange?.(value);
    return value > min && value < max;
  };
  if (less) repeatWhileHeld(less, changeBy(-step), pace);
  if (more) repeatWhileHeld(more, changeBy(step), pace);
  show();
  return () => value;
}
