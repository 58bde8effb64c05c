import DOMPurify, { type Config } from 'dompurify';
import type { Markup } from '../../framework/names';
import { ZEPImageManager } from './zep-image-manager';

const TEXT_RULES: Config = {
  ALLOWED_TAGS: ['a', 'b', 'br', 'div', 'em', 'i', 'img', 'li', 'ol', 'p', 'span', 'strong', 'u', 'ul'],
  ALLOWED_ATTR: ['alt', 'class', 'href', 'id', 'src'],
  ALLOW_ARIA_ATTR: false,
};
const PAGE_RULES: Config = { USE_PROFILES: { html: true }, FORBID_TAGS: ['form', 'style'] };

/**
 * Returns a text of the server as safe markup: bold words, lists and links stay, and so do pictures of the game. Players'
 * words may be part of the text, so everything that could run code or load something is removed. Elements lose their
 * classes and ids, which would make buttons of them, unless they have one of the classes in `taps`:
 *
 *   safeMarkup(entry.msg, 'bb_shared_link')
 *
 * Templates do this by themselves for the variables in `SERVER_TEXTS`.
 */
export function safeMarkup(text: string | null | undefined, ...taps: string[]): Markup {
  const cleaned = clean(text, TEXT_RULES);
  for (const element of cleaned.content.querySelectorAll('*')) {
    if (taps.some((name) => element.classList.contains(name))) continue;
    for (const name of element.getAttributeNames())
      if (/^(id|class|data-.*)$/.test(name)) element.removeAttribute(name);
  }
  const pictures = ZEPImageManager.framework.config('deployment.root_cdn_url');
  for (const picture of cleaned.content.querySelectorAll('img')) {
    if (!picture.getAttribute('src')?.startsWith(pictures)) picture.remove();
  }
  return cleaned.innerHTML as Markup;
}

/**
 * Returns a page that staff have written, with its buttons and fields, as markup. Its styles can change the text, but not
 * the position of the page on the screen.
 */
export function safePageMarkup(page: string | null | undefined): Markup {
  const cleaned = clean(page, PAGE_RULES);
  for (const { style } of cleaned.content.querySelectorAll<HTMLElement>('[style]')) {
    for (const name of [...style]) if (!isTextStyle(name, style.getPropertyValue(name))) style.removeProperty(name);
  }
  return cleaned.innerHTML as Markup;
}

/** Returns whether a style only changes the text. Other styles could move it over the game's own buttons. */
const isTextStyle = (name: string, value: string): boolean =>
  /^(color|background-color|font|text|line|letter|white|vertical|list|padding|border|width|height|max|float)/.test(
    name,
  ) ||
  (name.startsWith('margin') && !value.startsWith('-'));

/** Returns the URL of a picture. The server sends some pictures as `<img>` markup. */
export function pictureUrlOf(picture: string | null | undefined): string {
  if (!picture?.includes('<')) return picture ?? '';
  return clean(picture, TEXT_RULES).content.querySelector('img')?.getAttribute('src') ?? '';
}

/** Returns the cleaned markup in a `<template>`, where nothing loads or runs. */
function clean(markup: string | null | undefined, config: Config): HTMLTemplateElement {
  const cleaned = document.createElement('template');
  cleaned.innerHTML = DOMPurify.sanitize(markup ?? '', config);
  for (const link of cleaned.content.querySelectorAll('[href]')) {
    if (!/^(https?|mailto):/i.test(link.getAttribute('href') ?? '')) link.removeAttribute('href');
  }
  return cleaned;
}
