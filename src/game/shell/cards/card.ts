import type { DataArgs } from '../../../framework/events';
import type { Section, TemplateId } from '../../../framework/names';
import { enterContext, OrrinMobile } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import type { ViewEvent, ZEPView } from '../../views/zep-view';

/** One kind of card: what it shows, and what its buttons do on the view that hosts it. */
export interface Card<Host, Data> {
  template: TemplateId | ((data: Data) => TemplateId);
  /** The sections that its texts are in. */
  texts?: Section | readonly Section[];
  /** Its name as a screen in analytics. */
  screen?: string;
  /** For a card that is a place of its own: the player is there until it closes. */
  context?: Context;
  /** For news, which may come with the next screen: it doesn't take them away. */
  stays?: boolean;
  /** More classes for the layer that it lies on. */
  layer?: string;
  /** What the template draws, if not the data itself. */
  vars?(data: Data, host: Host): object;
  /** By selector. What closes a card is the same for all, and stands at the host. */
  taps?: Record<string, (host: Host, tap: ViewEvent, data: Data) => void>;
  /** Runs once the card is there. */
  drawn?(host: Host, data: Data): void;
}

/**
 * All cards of a host by key. An interface says what each is opened with:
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

/** The arguments that open a card: its key, and its data where it has any. */
export type CardRequest<Cards> = { [K in keyof Cards]: [key: K, ...data: DataArgs<Cards[K]>] }[keyof Cards];

/** Draws a card into the layer of the host. That is also how an open card goes on to its next step. */
export function drawCard<Host extends ZEPView, Data>(host: Host, card: Card<Host, Data>, data: Data): void {
  const { template, texts = [], taps = {}, layer = '', screen, context } = card;
  const id = typeof template === 'function' ? template(data) : template;
  try {
    const vars = card.vars ? card.vars(data, host) : data;
    host.$el.addClass(layer).html(host.markup(id, texts, { ...vars }));
  } catch (error) {
    // An empty layer would dim the game for good.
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
