import type { DataArgs } from '../../../framework/events';
import type { Section, TemplateId } from '../../../framework/names';
import { enterContext, OrrinMobile } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import type { ViewEvent, ZEPView } from '../../views/zep-view';

/** Definition of a card: what it shows, and what its buttons do. `Host` is the view that shows it. */
export interface Card<Host, Data> {
  template: TemplateId | ((data: Data) => TemplateId);
  /** Sections of texts that the template uses. */
  texts?: Section | readonly Section[];
  /** Screen name for analytics. */
  screen?: string;
  /** Context that the player is in while the card is open, for cards that count as a screen. */
  context?: Context;
  /** Keeps the card open when the screen below changes. Used for news that arrives together with a screen. */
  stays?: boolean;
  /** Additional CSS classes for the layer behind the card. */
  layer?: string;
  /** Returns the template's variables. The default is the data itself. */
  vars?(data: Data, host: Host): object;
  /** Tap handlers by selector. The host handles the buttons that close a card. */
  taps?: Record<string, (host: Host, tap: ViewEvent, data: Data) => void>;
  /** Runs after the card is drawn. */
  drawn?(host: Host, data: Data): void;
}

/**
 * All cards of a host by key. An interface declares the data that each card needs:
 *
 *   interface Cards {
 *     coming_soon: NoData;
 *     locked_feature: { feature: string };
 *   }
 *   const CARDS: CardTable<InlineCardView, Cards> = {
 *     coming_soon: { template: 'inline_card_coming_soon_template' },
 *     locked_feature: { template: 'inline_card_locked_feature_template', texts: 'inline_card' },
 *   };
 */
export type CardTable<Host, Cards> = { [K in keyof Cards]: Card<Host, Cards[K]> };

/** Arguments that open a card: its key, followed by its data if it needs any. */
export type CardRequest<Cards> = { [K in keyof Cards]: [key: K, ...data: DataArgs<Cards[K]>] }[keyof Cards];

/** Draws a card into the host's layer. An open card can call it again to show its next step. */
export function drawCard<Host extends ZEPView, Data>(host: Host, card: Card<Host, Data>, data: Data): void {
  const { template, texts = [], taps = {}, layer = '', screen, context } = card;
  const id = typeof template === 'function' ? template(data) : template;
  try {
    const vars = card.vars ? card.vars(data, host) : data;
    host.$el.addClass(layer).html(host.markup(id, texts, { ...vars }));
  } catch (error) {
    // An empty layer would dim the game with no way to close it.
    host.$el.filter(':empty').remove();
    throw error;
  }
  const events = Object.entries(taps).map(([selector, act]) => [
    `click ${selector}`,
    (tap: ViewEvent) => act(host, tap, data),
  ]);
  host.delegateEvents({ ...host.events, ...Object.fromEntries(events) });
  if (screen) OrrinMobile.setAnalyticsScreen(screen);
  card.drawn?.(host, data);
  if (context) enterContext(host, 'modal', context);
}
