import Backbone from 'backbone';
import type { Callback } from '../../framework/callback';
import type { Framework } from '../../framework/index';
import type { Section, TemplateId, TextKey, View } from '../../framework/names';
import { platform } from '../../platform';
import type { Trace } from '../../platform/crash-reports';
import { type ImageKey, ZEPImageManager } from './zep-image-manager';
import { ZEPLanguage } from './zep-language';
import { ZEPViewManager } from './zep-view-manager';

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
  markup(template: TemplateId, sections: Section | readonly Section[], vars?: object): string {
    return this.framework.html(template, ZEPLanguage.extend(sections, vars));
  }

  getText(key: TextKey): string {
    return ZEPLanguage.fetch(key);
  }

  getImage(key: ImageKey): string {
    return ZEPImageManager.getImagePath(key);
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
