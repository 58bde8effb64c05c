import type { Callback } from '../../../framework/callback';
import type { View } from '../../../framework/names';
import { OrrinMobile } from '../orrin';
import { closeCallback } from './closing';
import type { Context } from './contexts';

/** Something that lies over the screen, such as a panel or card. */
interface Layer {
  /**
   * The layer counts as closed once this element is removed, hidden or folded. Without an element, it ends when it is
   * closed.
   */
  el?: Element;
  name?: string;
  close?: Callback;
  /** Runs instead of `close` when the player opens another screen. */
  leave?: Callback;
  stays?: boolean;
  /** The context that the player is in while the layer is open. */
  context?: Context;
  /** The layer is a screen that covers the page. Links may open a card over it, so only the next screen closes it. */
  isScreen?: boolean;
}

/**
 * The layers over the current screen. They don't have to be removed: a layer that isn't visible any more is ignored.
 */
export class Layers {
  private opened: Layer[] = [];

  add(layer: Layer): void {
    this.opened = [layer, ...this.all.filter(({ el, name }) => el !== layer.el || name !== layer.name)];
  }

  /** All open layers from top to bottom, as the player sees them. A notice may appear below an open panel. */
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

  /** Closes the layers over the current screen. */
  closeOverlays(): void {
    for (const layer of this.all) if (!layer.stays && !layer.isScreen && isVisible(layer)) this.close(layer);
  }

  /** Closes the layers that the next screen replaces. */
  closeForNextScreen(): void {
    for (const layer of this.all) if (!layer.stays && isVisible(layer)) this.close(layer, layer.leave ?? layer.close);
  }

  /** Removes all layers without an element, or only the named one, without closing them. */
  forget(name?: string): void {
    this.opened = this.opened.filter((layer) => layer.el || (name && name !== layer.name));
  }
}

const isVisible = ({ el }: Layer): boolean =>
  !el || (el.isConnected && !el.closest('.hide, [inert], details:not([open])'));

/**
 * Returns the z-index at which the player sees the layer. It is that of the outermost positioned parent. Notices that
 * are hidden until a card closes are below it.
 */
function levelOf({ el }: Layer): number {
  if (el && getComputedStyle(el).display === 'none') return -1;
  let level = el ? 0 : Number.POSITIVE_INFINITY;
  for (let node = el; node; node = node.parentElement ?? undefined) {
    level = Number.parseInt(getComputedStyle(node).zIndex, 10) || level;
  }
  return level;
}

interface LayerOptions<V> extends Pick<Layer, 'stays' | 'context' | 'isScreen'> {
  /** The element of the layer, if it isn't the view's own. */
  el?: Element;
  close?(this: V): void;
  leave?(this: V): void;
}

/**
 * Call this last when a view has drawn itself over a screen. The back button then closes it before the screen, and so
 * does the next screen unless the layer `stays`:
 *
 *   addLayer(this);
 *   addLayer(this, { el: this.bar, close: this.cancel });
 */
export function addLayer<V extends View & { el: Element; close?(): void }>(
  view: V,
  { el = view.el, close = view.close, leave, ...layer }: LayerOptions<V> = {},
): void {
  const contexts = OrrinMobile.framework.fetchObject('context') || undefined;
  const callbackFor = (method?: (this: V) => void) => method && closeCallback(view, method);
  contexts?.layers.add({ ...layer, el, close: callbackFor(close), leave: callbackFor(leave) });
}

/** Closes the layers over the screen before a link is followed, because the link may only open a card. */
export function closeLayers(): void {
  const contexts = OrrinMobile.framework.fetchObject('context') || undefined;
  contexts?.layers.closeOverlays();
}
