import type { Callback } from '../../../framework/callback';
import type { View } from '../../../framework/names';
import { OrrinMobile } from '../orrin';
import { closeCallback } from './closing';
import type { Context } from './contexts';

/** Something that lies over the screen. */
interface Layer {
  /** Once it has left the page, is hidden or folded, the layer is gone. Without an element it ends when it closes. */
  el?: Element;
  name?: string;
  close?: Callback;
  /** In place of `close`, when the player goes elsewhere. */
  leave?: Callback;
  stays?: boolean;
  /** The place that the player is in for as long as it is there. */
  context?: Context;
  /** A whole screen that covers the page: links may open a card on it, so only the next screen takes it away. */
  isScreen?: boolean;
}

/** What lies over the screen. Nobody takes anything off: what the player can't see any more is gone. */
export class Layers {
  private opened: Layer[] = [];

  add(layer: Layer): void {
    this.opened = [layer, ...this.all.filter(({ el, name }) => el !== layer.el || name !== layer.name)];
  }

  /** The topmost first, as the player sees them: news may come below an open panel. */
  get all(): Layer[] {
    return this.opened.filter(isVisible).sort((one, other) => levelOf(other) - levelOf(one));
  }

  has(element: Element): boolean {
    return this.all.some(({ el }) => el === element);
  }

  get top(): Layer | undefined {
    return this.all[0];
  }

  close(layer: Layer, callback = layer.close): void {
    if (!layer.el) this.forget(layer.name);
    callback?.execute();
  }

  /** Closes what lies over the current screen. */
  closeOverlays(): void {
    for (const layer of this.all) if (!layer.stays && !layer.isScreen && isVisible(layer)) this.close(layer);
  }

  /** The next screen is there. */
  closeForNextScreen(): void {
    for (const layer of this.all) if (!layer.stays && isVisible(layer)) this.close(layer, layer.leave ?? layer.close);
  }

  /** Drops those without an element unclosed; with a name, only that one. */
  forget(name?: string): void {
    this.opened = this.opened.filter((layer) => layer.el || (name && name !== layer.name));
  }
}

const isVisible = ({ el }: Layer): boolean =>
  !el || (el.isConnected && !el.closest('.hide, [inert], details:not([open])'));

/** What lies in something else lies as high as that. News that wait for a card lie below it. */
function levelOf({ el }: Layer): number {
  if (el && getComputedStyle(el).display === 'none') return -1;
  let level = el ? 0 : Number.POSITIVE_INFINITY;
  for (let node = el; node; node = node.parentElement ?? undefined) {
    level = Number.parseInt(getComputedStyle(node).zIndex, 10) || level;
  }
  return level;
}

interface LayerOptions<V> extends Pick<Layer, 'stays' | 'context' | 'isScreen'> {
  /** What lies over the screen, if not all of the view. */
  el?: Element;
  close?(this: V): void;
  leave?(this: V): void;
}

/**
 * The last step of whatever has drawn itself over a screen. From now on going back closes it, unless something lies
 * on top of it, and the next screen does, unless it `stays`:
 *
 *   addLayer(this);
 *   addLayer(this, { el: this.bar, close: this.cancel });
 */
export function addLayer<V extends View & { el: Element; close?(): void }>(
  view: V,
  { el = view.el, close = view.close, leave, ...layer }: LayerOptions<V> = {},
): void {
  const contexts = OrrinMobile.framework.fetchObject('context') || undefined;
  const by = (way?: (this: V) => void) => way && closeCallback(view, way);
  contexts?.layers.add({ ...layer, el, close: by(close), leave: by(leave) });
}

/** For what leads elsewhere from any screen, such as a link: it may open no more than a card. */
export function closeLayers(): void {
  const contexts = OrrinMobile.framework.fetchObject('context') || undefined;
  contexts?.layers.closeOverlays();
}
