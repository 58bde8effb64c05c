import Backbone from 'backbone';
import type { Callback } from '../../framework/callback';
import type { Framework } from '../../framework/index';
import type { Answers, Markup, Path, Section, TemplateId, TextKey, VarsOf, View } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import { platform } from '../../platform';
import type { Trace } from '../../platform/crash-reports';
import { type ImageKey, ZEPImageManager } from '../plugins/zep-image-manager';
import { ZEPLanguage } from '../plugins/zep-language';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { buy, sendPurchase, type Tapped } from './purchases';
import type { Expected, FieldOf, Received } from './refusals';
import { type AnswerOptions, ask, drawAnswer, IN_BACKGROUND } from './requests';
import { handleAnswer, type Transaction } from './transactions';

interface RenderTrace {
  transaction?: Trace;
  step?: Trace;
}

/**
 * The base of every screen, card, panel and list item. Views are made by name:
 *
 *   const row = this.framework.newView('QuestItemView', { quest });
 *
 * A view draws itself in `render`, receives its options in `postInit` and the events of the channels it has subscribed
 * to in `handleEvent`. After `clean`, callbacks that belong to the view do nothing.
 */
export class ZEPView<M extends Backbone.Model = Backbone.Model> extends Backbone.View<M> implements View {
  cleaned = false;
  view_id: string | null = null;
  view_name: string | null = null;
  /** Set by the view manager before `postInit` runs. */
  framework!: Framework;
  children: View[] = [];
  /**
   * Weak references, because a view that lives as long as the page would otherwise keep all its callbacks in memory.
   */
  view_callbacks: WeakRef<Callback<never>>[] = [];
  /** The latest request for each place on the view. Answers to older ones are ignored. */
  private readonly latestRequests = new Map<string, object>();

  /**
   * Runs before the fields of the subclass are set, so don't add anything that uses them: set up the view in
   * `postInit`.
   */
  override initialize(): void {
    const { render } = this;
    this.render = (...args) => {
      const trace = this.beforeRender();
      const result = render.apply(this, args);
      this.afterRender(trace);
      return result;
    };
  }

  /** Draws the view. Subclasses choose their own arguments. */
  // biome-ignore lint/suspicious/noExplicitAny: Backbone expects the view itself, ours may return anything
  override render(..._args: never[]): any {
    return this;
  }

  beforeRender(): RenderTrace {
    const transaction = platform.crashReports?.startTransaction(`render:${this.view_name}`);
    return { transaction, step: transaction?.startChild('render') };
  }

  afterRender({ transaction, step }: RenderTrace): void {
    step?.finish();
    transaction?.finish();
  }

  /** Renders a template with the texts of these sections as `game_lang`, which is also added to `vars`. */
  markup<T extends TemplateId>(template: T, sections: Section | readonly Section[], vars?: VarsOf<T>): Markup {
    return this.framework.html(template, ZEPLanguage.extend(sections, vars));
  }

  getText(key: TextKey): string {
    return ZEPLanguage.fetch(key);
  }

  getImage(key: ImageKey): string {
    return ZEPImageManager.getImagePath(key);
  }

  /**
   * Requests content for this view and draws it:
   *
   *   await this.ask('load_rivals', (answer) => this.drawRivals(answer));
   *
   * `show` doesn't run if the server refuses, which the player is told, or if the answer is outdated: the player has
   * left, the view has been drawn anew, or it has sent a newer request. Parts of a view that load independently need a
   * `place` each. The promise always resolves, so a button can wait for it.
   */
  async ask<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
    path: P,
    show: (content: Received<Answers[P], K, T>, answer: Answers[P]) => void,
    options: ViewRequest<Answers[P], K, T> = {},
  ): Promise<void> {
    const { place = '', expects, refused, ...request } = options;
    const isPresent = this.trackPresence();
    this.latestRequests.set(place, request);
    const answer = await ask(path, { req_id: `${this.view_name} :: ${path}`, ...request });
    if (answer === undefined || !isPresent() || this.latestRequests.get(place) !== request) return;
    drawAnswer(answer, show.bind(this), { expects, refused });
  }

  /**
   * Reloads what the view shows, for example after a lost answer. It works in the background, and tries again once the
   * connection is back or the phone is awake.
   */
  async refreshFrom<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
    path: P,
    show: (content: Received<Answers[P], K, T>, answer: Answers[P]) => void,
    expects?: Expected<Answers[P], K, T>,
  ): Promise<void> {
    const options = { ...IN_BACKGROUND, repeats: true, expects, refused: () => {} };
    if (this.el.isConnected) await this.ask(path, show, options);
  }

  /**
   * Returns a function that tells later whether the view still shows the same content: it may have been removed, or
   * drawn anew for something else.
   */
  trackPresence(): () => boolean {
    const { el } = this;
    const { isConnected } = el;
    return () => this.el === el && el.isConnected === isConnected && !this.cleaned;
  }

  /**
   * Runs a purchase that is too special for `transact`, or any other action that a double tap must not repeat. Only
   * one runs at a time in the whole game: taps on other buttons do nothing until it ends. The tapped button is
   * disabled meanwhile.
   *
   * Returns null if the answer got lost, which the player has been told. Pass a function if the purchase takes more
   * than one request.
   */
  buy<P extends Path>(button: Tapped, path: P, options?: RequestOptions): Promise<Answers[P] | null | undefined>;
  buy<T>(button: Tapped, purchase: () => Promise<T>): Promise<T | undefined>;
  buy(button: Tapped, purchase: Path | (() => Promise<unknown>), options?: RequestOptions): Promise<unknown> {
    const run = typeof purchase === 'function' ? purchase : () => sendPurchase(purchase, options);
    return buy(button, run);
  }

  /**
   * Sends a request that costs or earns something, as `buy` does. Then it draws the answer or shows the refusal.
   * Players who have left the screen see a toast instead.
   *
   *   this.transact(tap, `do_quest/${id}`, { expects: 'quest', draw: this.draw, refresh: () => this.reload() });
   *
   * Returns the content of a successful answer, for changes that don't depend on the screen. Without `draw`, the caller
   * has to tell the player about the success.
   */
  async transact<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
    button: Tapped,
    path: P,
    { expects, draw, refused, toast, refresh, ...request }: Transaction<Answers[P], K, T>,
  ): Promise<Received<Answers[P], K, T> | undefined> {
    const isPresent = this.trackPresence();
    const answer = await this.buy(button, path, request);
    return handleAnswer(answer, isPresent(), { expects, draw: draw?.bind(this), refused, toast, refresh });
  }

  /** Cleans the child together with this view. */
  attachChild(view: View): void {
    this.children.push(view);
  }

  /** Registers a callback whose scope is this view. The framework calls this for each new one. */
  attachCallback(callback: Callback<never>): void {
    this.view_callbacks = this.view_callbacks.filter((kept) => kept.deref());
    this.view_callbacks.push(new WeakRef(callback));
  }

  disableCallbacks(): void {
    for (const callback of this.view_callbacks) callback.deref()?.disable();
  }

  clean(): void {
    this.disableCallbacks();
    this.cleanChildren();
    ZEPViewManager.deactivateView(this);
    (this as { model: unknown }).model = null;
    this.cleaned = true;
    this.remove();
  }

  cleanChildren(): void {
    for (let child = this.children.pop(); child; child = this.children.pop()) child.clean();
  }

  canExecuteCallback(_callbackId?: unknown): boolean {
    return !this.cleaned && Boolean(this.framework);
  }
}

interface ViewRequest<A, K extends string, T> extends RequestOptions, AnswerOptions<A, K, T> {
  place?: string;
}

/** A tap or another event of the page. `currentTarget` is the element that matches the selector. */
export type ViewEvent = JQuery.TriggeredEvent<HTMLElement, undefined, HTMLElement, HTMLElement>;

type HandlerOf<V> = { [K in keyof V & string]: V[K] extends (event: ViewEvent) => unknown ? K : never }[keyof V &
  string];

interface ViewElement<V> {
  tagName?: keyof HTMLElementTagNameMap;
  className?: string;
  id?: string;
  /** Maps an event and a selector to the public method that handles it. The events of the base class are kept. */
  events?: Record<string, HandlerOf<V>>;
}

/**
 * Sets the element of a view and its events:
 *
 *   @view<QuestItemView>({ tagName: 'li', events: { 'click .quest-action': 'doQuest' } })
 *
 * Both are set on the prototype, because Backbone creates the element before the fields of a class are set.
 */
export const view =
  <V extends View>({ events, ...element }: ViewElement<V>) =>
  ({ prototype }: { prototype: V }): void => {
    const base = prototype as { events?: Record<string, string> };
    Object.assign(prototype, element, { events: { ...base.events, ...events } });
  };
