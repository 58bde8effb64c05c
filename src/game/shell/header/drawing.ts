import $ from 'jquery';
import { OrrinMobile } from '../../application';
import type { HeaderValues, Stat } from './header-model';

type Formatter = (value: number | string) => number | string;

const formatStat: Formatter = (value) => OrrinMobile.formatNumber(value);
const formatFavorPoints: Formatter = (value) => OrrinMobile.formatNumber(value, { digit_count: 4 });
/** The server sends gold with separators: "1,234,567". From ten million on it is shortened to fit. */
const formatGold: Formatter = (text) => {
  const plain = String(text ?? 0).replaceAll(',', '');
  return plain.length > 7 ? OrrinMobile.formatNumber(plain, { digit_count: 4 }) : (text ?? 0);
};
const formatExactly: Formatter = (value) => OrrinMobile.commaSplitNumber(value);
const formatTime: Formatter = (value) => OrrinMobile.formatCountdownTime(value);

/** Id of the element that shows each number, and the number's format. */
const NUMBER_ELEMENTS: { [name in keyof HeaderValues]: [id: string, form: Formatter] } = {
  hp: ['hp_value', formatStat],
  hp_max: ['hp_max_value', formatStat],
  hp_curr: ['hp_clock', formatTime],
  en: ['en_value', formatStat],
  en_max: ['en_max_value', formatStat],
  en_curr: ['en_clock', formatTime],
  st: ['st_value', formatStat],
  st_max: ['st_max_value', formatStat],
  st_curr: ['st_clock', formatTime],
  formatted_cash: ['header_coin_container', formatGold],
  offer_num: ['fp_value', formatFavorPoints],
  lvl: ['header_lvl_val', formatExactly],
  lvl_xp: ['header_lvl_xp', formatExactly],
  lvl_max: ['header_lvl_max', formatExactly],
};

export function drawNumbers(values: HeaderValues): void {
  for (const [name, value] of Object.entries(values)) {
    const [id, form] = NUMBER_ELEMENTS[name as keyof HeaderValues] ?? [];
    if (id && form) $(`#${id}`).text(form(value));
  }
  if (values.lvl_prog !== undefined) $('#header_xp_progress_bar').css('width', `${values.lvl_prog}%`);
}

/** Updates a box: the length of its bar, the size of its text, and its red colour when little is left. */
export function drawBox(key: Stat, value: number, max: number, isLow: boolean): void {
  const { length } = `${formatStat(value)}${formatStat(max)}`;
  $(`#${key}_max_value`).attr('class', length > 8 ? 'font-size-7' : 'font-size-9');
  $(`#${key}_progress`).css('width', `${Math.floor((value / max) * 100)}%`);
  $(`#header_${key}_container`).toggleClass('bg-header-red header-box-shadow-inset-top-red', isLow);
}

/** Switches a box between its points and the time until the next point. */
export function showClock(key: Stat, isShown: boolean): void {
  $(`#${key}_clock_container`).toggleClass('hide', !isShown);
  $(`#${key}_clock_container_alt`).toggleClass('hide', isShown);
}
