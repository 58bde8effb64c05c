import DOMPurify, { type Config } from 'dompurify';
import type { Markup } from '../../framework/names';
import { OrrinMobile } from '../application';

const TEXT: Config = {
  ALLOWED_TAGS: ['a', 'b', 'br', 'div', 'em', 'i', 'img', 'li', 'ol', 'p', 'span', 'strong', 'u', 'ul'],
  ALLOWED_ATTR: ['alt', 'class', 'href', 'id', 'src'],
  ALLOW_ARIA_ATTR: false,
};
const PAGE: Config = { USE_PROFILES: { html: true }, FORBID_TAGS: ['form', 'style'] };

/**
 * A text of the server's, for the page. It may hold other people's words: what could run or load anything goes, and
 * nothing in it is a button but what the view names by its class:
 *
 *   formatted(entry.msg, 'bb_shared_link')
 */
export function formatted(text: string | null | undefined, ...taps: string[]): Markup {
  const cleaned = clean(text, TEXT);
  for (const element of cleaned.content.querySelectorAll('*')) {
    if (taps.some((name) => element.classList.contains(name))) continue;
    for (const name of element.getAttributeNames())
      if (/^(id|class|data-.*)$/.test(name)) element.removeAttribute(name);
  }
  const pictures = OrrinMobile.framework.config('deployment.root_cdn_url');
  for (const picture of cleaned.content.querySelectorAll('img')) {
    if (!picture.getAttribute('src')?.startsWith(pictures)) picture.remove();
  }
  return cleaned.innerHTML as Markup;
}

/** A page that staff write, with its buttons and fields. No player's words are in it. It stays where it is put. */
export function formattedPage(page: string | null | undefined): Markup {
  const cleaned = clean(page, PAGE);
  for (const { style } of cleaned.content.querySelectorAll<HTMLElement>('[style]')) {
    for (const name of [...style]) if (!shapes(name, style.getPropertyValue(name))) style.removeProperty(name);
  }
  return cleaned.innerHTML as Markup;
}

/** Whether a style shapes a text. Others could lay it over the game. */
const shapes = (name: string, value: string): boolean =>
  /^(color|background-color|font|text|line|letter|white|vertical|list|padding|border|width|height|max|float)/.test(
    name,
  ) ||
  (name.startsWith('margin') && !value.startsWith('-'));

/** The address of a picture, to be drawn by a template. The server sends some as markup. */
export function pictureAddress(picture: string | null | undefined): string {
  if (!picture?.includes('<')) return picture ?? '';
  return clean(picture, TEXT).content.querySelector('img')?.getAttribute('src') ?? '';
}

/** Nothing in a template element loads or runs. */
function clean(markup: string | null | undefined, config: Config): HTMLTemplateElement {
  const cleaned = document.createElement('template');
  cleaned.innerHTML = DOMPurify.sanitize(markup ?? '', config);
  for (const link of cleaned.content.querySelectorAll('[href]')) {
    if (!/^(https?|mailto):/i.test(link.getAttribute('href') ?? '')) link.removeAttribute('href');
  }
  return cleaned;
}
