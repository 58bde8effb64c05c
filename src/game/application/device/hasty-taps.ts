import type { Orrin } from '../index';

/** Milliseconds until a player can have seen what is new under their finger. */
const NOTICE = 400;
/** Scripts show by taking these away what has been on the page before. */
const HIDDEN = ['hide', 'invisible'];
const LAYERS = '.shade, .card, .panel';
/** Its words change all the time, and where it leads stays. */
const NEVER_NEW = '.chat-strip';
const SCREENS = new Set(['game_content', 'game_container', 'mobile_wrapper', 'panel_contents']);

const appeared = new WeakMap<Node, number>();
const watcher = new MutationObserver((changes) => changes.forEach(note));
let lastTap = '';
/** When something last went that lay over the screen. */
let uncovered = -NOTICE;

/**
 * Whoever taps fast would buy or leave what they have never seen: a card slides up under the finger, a new screen
 * has another button there, a card closes and the footer lies below. What has just appeared doesn't hear taps.
 */
export const hastyTaps = {
  ignoreHastyTaps(this: Orrin): void {
    const attributes = { attributeFilter: ['class'], attributeOldValue: true };
    watcher.observe(document, { subtree: true, childList: true, ...attributes });
    document.addEventListener('click', ignoreHasty, { capture: true });
  },
};

function note({ addedNodes, removedNodes, target, oldValue }: MutationRecord): void {
  for (const [place, node] of addedNodes.entries()) {
    const former = removedNodes[place];
    // A whole row of buttons is drawn anew for the one that has changed.
    const since = former?.isEqualNode(node) ? appeared.get(former) : performance.now();
    if (since) appeared.set(node, since);
  }
  for (const node of removedNodes) {
    if (node instanceof Element && node.matches(LAYERS)) uncovered = performance.now();
  }
  const classes = oldValue?.split(' ') ?? [];
  const isShown = HIDDEN.some((name) => classes.includes(name) && !(target as Element).classList.contains(name));
  if (isShown) appeared.set(target, performance.now());
}

function ignoreHasty(event: MouseEvent): void {
  // A script knows what it taps.
  if (!event.isTrusted || !(event.target instanceof Element)) return;
  const tap = nameOf(event.target);
  const fresh = freshAround(event.target.closest(NEVER_NEW) ?? event.target);
  const isUncovered = performance.now() - uncovered < NOTICE && !event.target.closest(LAYERS);
  if (tap !== lastTap ? fresh || isUncovered : fresh && isLayer(fresh)) {
    event.stopImmediatePropagation();
    event.preventDefault();
    return;
  }
  lastTap = tap;
}

/** The outermost element around the tap that has just appeared. */
function freshAround(target: Element): Element | undefined {
  let fresh: Element | undefined;
  for (let element: Element | null = target; element; element = element.parentElement) {
    if (performance.now() - (appeared.get(element) ?? -NOTICE) < NOTICE) fresh = element;
  }
  return fresh;
}

/** Whole cards, panels and screens are new. A row or a button may be the one that was there, drawn again. */
const isLayer = (element: Element): boolean => element.matches(LAYERS) || SCREENS.has(element.parentElement?.id ?? '');

/** Tells whether the player taps the same button again. */
function nameOf(target: Element): string {
  const button = target.closest<HTMLElement>('a, button, [id]') ?? (target as HTMLElement);
  return [button.localName, button.id, JSON.stringify(button.dataset), button.textContent?.trim()].join();
}
