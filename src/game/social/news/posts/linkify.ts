import type { Markup } from '../../../../framework/names';
import { safeMarkup } from '../../../shell';
import { wrapWords } from '../wrap-words';

/** A whole web address, one that begins with "www.", or that of a mailbox. */
const ADDRESSES =
  /\b(?:https?|ftp):\/\/[\w+&@#/%?=~|!:,.;-]*[\w+&@#/%=~|-]|(?<!\/)\bwww\.\S+\b|[\w.-]+@[\w-]+(?:\.[a-z]{2,})+/gi;

/** The text with its addresses as links, which `news-link` opens. */
export function linkify(text: string): Markup {
  const page = document.createElement('template');
  page.innerHTML = safeMarkup(text);
  wrapWords(page.content, ADDRESSES, linkTo);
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
