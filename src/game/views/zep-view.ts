import Backbone from 'backbone';
import type { Callback } from '../../framework/callback';
import type { Framework } from '../../framework/index';
import type { Answers, Markup, Path, Section, TemplateId, TextKey, View } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import { platform } from '../../platform';
import type { Trace } from '../../platform/crash-reports';
import { type ImageKey, ZEPImageManager } from '../plugins/zep-image-manager';
import { ZEPLanguage } from '../plugins/zep-language';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { buy, qSpend, type Tapped } from './purchases';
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
 * A view says what it draws in `render`, takes its options in `postInit` and hears the channels
 * that it subscribed to in `handleEvent`. `clean` ends it: what still arrives for it runs nothing.
 */
export class ZEPView<M extends Backbone.Model = Backbone.Model> extends Backbone.View<M> implements View {
  cleaned = false;
  view_id: string | null = null;
  view_name: string | null = null;
  /** There from `postInit` on: the view manager sets it. */
  framework!: Framework;
  children: View[] = [];
  /** Weak: a view that lives as long as the page would keep every callback that it ever made. */
  view_callbacks: WeakRef<Callback<never>>[] = [];
  /** The last question for each place on the view. */
  private readonly questions = new Map<string, object>();

  /** Runs before the fields of the class are set, so nothing else belongs here: start in `postInit`. */
  override initialize(): void {
    const { render } = this;
    this.render = (...args) => {
      const trace = this.beforeRender();
      const result = render.apply(this, args);
      this.afterRender(trace);
      return result;
    };
  }

  /** Every view draws in its own way, with the arguments that it wants. */
  // biome-ignore lint/suspicious/noExplicitAny: Backbone expects the view itself, ours may give anything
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

  /** A template with the texts of these sections as its `game_lang`, which is put into `vars` itself. */
  markup(template: TemplateId, sections: Section | readonly Section[], vars?: object): Markup {
    return this.framework.html(template, ZEPLanguage.extend(sections, vars));
  }

  getText(key: TextKey): string {
    return ZEPLanguage.fetch(key);
  }

  getImage(key: ImageKey): string {
    return ZEPImageManager.getImagePath(key);
  }

  /**
   * Asks for something to show on this view:
   *
   *   await this.ask('load_rivals', (answer) => this.drawRivals(answer));
   *
   * `show` doesn't run when the server refuses, which the player is told. Nor does it when they have left meanwhile,
   * the view was drawn anew, or has asked for something newer; parts of a view that ask side by side have a `place`
   * each. It settles always, so a button can wait for it.
   */
  async ask<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
    path: P,
    show: (brought: Received<Answers[P], K, T>, answer: Answers[P]) => void,
    options: Question<Answers[P], K, T> = {},
  ): Promise<void> {
    const { place = '', expects, refused, ...request } = options;
    const isPresent = this.trackPresence();
    this.questions.set(place, request);
    const answer = await ask(path, { req_id: `${this.view_name} :: ${path}`, ...request });
    if (answer === undefined || !isPresent() || this.questions.get(place) !== request) return;
    drawAnswer(answer, show.bind(this), { expects, refused });
  }

  /**
   * Brings what the player sees up to date, after a lost answer for one. Nobody waits for it: what took the answer,
   * a lost connection or a phone put away, may still last, and then it is asked afterwards.
   */
  async refreshFrom<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
    path: P,
    show: (brought: Received<Answers[P], K, T>, answer: Answers[P]) => void,
    expects?: Expected<Answers[P], K, T>,
  ): Promise<void> {
    const options = { ...IN_BACKGROUND, repeats: true, expects, refused: () => {} };
    if (this.el.isConnected) await this.ask(path, show, options);
  }

  /** Says later whether the view still shows what it shows now: it may be gone, or drawn anew for something else. */
  trackPresence(): () => boolean {
    const { el } = this;
    const { isConnected } = el;
    return () => this.el === el && el.isConnected === isConnected && !this.cleaned;
  }

  /**
   * Runs a purchase that doesn't take the course of `transact`, or whatever else two taps must not do twice. There is one
   * at a time in the whole game: a tap while another is under way buys nothing. The tapped button is grey until the one
   * that runs has ended.
   *
   * The answer is null when it got lost: the player has been told. What takes more than one request is a function.
   */
  buy<P extends Path>(button: Tapped, path: P, options?: RequestOptions): Promise<Answers[P] | null | undefined>;
  buy<T>(button: Tapped, purchase: () => Promise<T>): Promise<T | undefined>;
  buy(button: Tapped, purchase: Path | (() => Promise<unknown>), options?: RequestOptions): Promise<unknown> {
    const run = typeof purchase === 'function' ? purchase : () => qSpend(purchase, options);
    return buy(button, run);
  }

  /**
   * The usual course of what costs or brings something: pays as `buy` does, draws what came, or says why not, and tells
   * in passing who has gone elsewhere.
   *
   *   this.transact(tap, `do_quest/${id}`, { expects: 'quest', draw: this.draw, refresh: () => this.reload() });
   *
   * Returns what the answer brings, for what changes wherever the player is. Without `draw` the caller tells of it.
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

  /** The child is cleaned together with this view. */
  attachChild(view: View): void {
    this.children.push(view);
  }

  /** Called by each new callback whose scope is this view. */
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

  /** The last attached goes first. */
  cleanChildren(): void {
    for (let child = this.children.pop(); child; child = this.children.pop()) child.clean();
  }

  canExecuteCallback(_callbackId?: unknown): boolean {
    return !this.cleaned && Boolean(this.framework);
  }
}

interface Question<A, K extends string, T> extends RequestOptions, AnswerOptions<A, K, T> {
  place?: string;
}

/** What a tap, or any other event of the page, brings; `currentTarget` is the element that the selector names. */
export type ViewEvent = JQuery.TriggeredEvent<HTMLElement, undefined, HTMLElement, HTMLElement>;

type HandlerOf<V> = { [K in keyof V & string]: V[K] extends (event: ViewEvent) => unknown ? K : never }[keyof V &
  string];

interface ViewElement<V> {
  tagName?: keyof HTMLElementTagNameMap;
  className?: string;
  id?: string;
  /** An event and a selector, with the public method that answers it. Those of a base class stay. */
  events?: Record<string, HandlerOf<V>>;
}

/**
 * The page element of a view and its taps:
 *
 *   @view<QuestItemView>({ tagName: 'li', events: { 'click .quest-action': 'doQuest' } })
 *
 * They belong on the prototype, because the element is made before the fields of a class are set.
 */
export const view =
  <V extends View>({ events, ...element }: ViewElement<V>) =>
  ({ prototype }: { prototype: V }): void => {
    const base = prototype as { events?: Record<string, string> };
    Object.assign(prototype, element, { events: { ...base.events, ...events } });
  };
