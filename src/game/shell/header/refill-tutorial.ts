import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { Numeric } from '../../views/server-values';

const ATTRIBUTES = { en: 'header.energy', st: 'header.stamina' } as const;

/** Explains on the card for missing energy or stamina that favor points refill it. */
export function showRefillTutorial(kind: keyof typeof ATTRIBUTES, cost: Numeric = 10): void {
  const { framework } = OrrinMobile;
  framework.setFlag('ftue_fp_tutorial');
  const card = $('#inline_card_container');
  const box = $('#header_fp_container');
  const fp = $('#fp_value').text();

  const type = ZEPLanguage.fetch(ATTRIBUTES[kind]);
  card.append(framework.html('fp_tutorial_modal_template', ZEPLanguage.extend('header', { fp, type, cost })));
  // Minigames and other screens that cover the page hide the header too, so there is nothing to highlight.
  if ($('#game_container > .cover').length) return;
  // Draws a copy of the header's favor points above the card, in the same place.
  const { left = 0, top = 0 } = box.offset() ?? {};
  const place = { width: box.innerWidth(), height: box.innerHeight(), left, top: top - (card.offset()?.top ?? 0) };
  card.prepend(framework.html('fp_header_highlight_template', { fp, ...place }));
}
