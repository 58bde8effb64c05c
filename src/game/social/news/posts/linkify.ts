import type { Markup } from '../../../../framework/names';
import { safeMarkup } from '../../../shell';
import { wrapMatches } from '../wrap-matches';

/** Matches web addresses, also those that begin with "www.", and e-mail addresses. */
const ADDRESSES =
  /\b(?:https?|ftp):\/\/[\w+&@#/%?=~|!:,.;-]*[\w+&@#/%=~|-]|(?<!\/)\bwww\.\S+\b|[\w.-]+@[\w-]+(?:\.[a-z]{2,})+/gi;

/** Turns the addresses in a text into links. `GameNewsView` opens them. */
export function linkify(text: string): Markup {
  const page = document.createElement('template');
  page.innerHTML = safeMarkup(text);
  wrapMatches(page.content, ADDRESSES, linkTo);
  return page.innerHTML as Markup;
}

function linkTo(textContent: string): Element {
  const link = Object.assign(document.createElement('a'), { className: 'news-link', textContent });
  link.dataset.link = addressOf(textContent);
  return link;
}

function addressOf(text: string): string {
  if (/^(https?|ftp):/i.test(text)) return text;
  return /^www\./i.test(text) ? `http://${text}` : `mailto:${text}`;
}
