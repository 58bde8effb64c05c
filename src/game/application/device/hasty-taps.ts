import type { Orrin } from '../index';

/** Milliseconds until a player can have seen what is new under their finger. */
const NOTICE = 400;
/** Pixels of the page between two taps that are meant as one. */
const SPOT = 25;
const BUTTONS = 'a, button, label, summary, li, [id]';
const ROWS = 'li, .row, .ware, .arm';
/** Scripts show by taking these away what has been on the page before. */
const HIDDEN = ['hide', 'invisible'];
const UNSEEN = HIDDEN.map((name) => `.${name}`).join();
const LAYERS = '.shade, .card, .panel';
/** Its words change all the time, and where it leads stays. */
const NEVER_NEW = '.chat-strip';
const SCREENS = new Set(['game_content', 'game_container', 'mobile_wrapper', 'panel_contents']);

interface Tap {
  /** When and where the finger was there. The page may have been busy since. */
  at: number;
  x: number;
  y: number;
  /** The button, as it stood then. */
  box: DOMRect;
  name: string;
  /** Players tap it quickly and mean each tap. */
  again: boolean;
}

const appeared = new WeakMap<Node, number>();
/** What has changed lately, with what it took off the page. */
const recent = new Set<MutationRecord[]>();
const watcher = new MutationObserver((changes) => {
  changes.forEach(note);
  recent.add(changes);
  // A busy page hears the taps that have waited before it forgets.
  setTimeout(() => recent.delete(changes), NOTICE);
});
let last: Tap | undefined;
/** When something last went that lay over the screen. */
let uncovered = -NOTICE;

/**
 * Many people tap twice by habit, and whoever taps fast would buy or leave what they have never seen: a card slides up
 * under the finger, a new screen has another button there, a card closes and the footer lies below. So the second of
 * two quick taps at one spot isn't heard, unless its button has `data-again`, nor is a tap on what has just appeared.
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
  const isLayerOf = (nodes: NodeList) => [...nodes].some((node) => node instanceof Element && node.matches(LAYERS));
  // The next card may have taken its place.
  if (isLayerOf(removedNodes) && !isLayerOf(addedNodes)) uncovered = performance.now();
  const classes = oldValue?.split(' ') ?? [];
  const isShown = HIDDEN.some((name) => classes.includes(name) && !(target as Element).classList.contains(name));
  if (isShown) appeared.set(target, performance.now());
}

function ignoreHasty(event: MouseEvent): void {
  const { target, isTrusted, detail, timeStamp } = event;
  // Scripts and keyboards know what they tap, and a label taps its field at the same moment.
  if (!isTrusted || !detail || timeStamp === last?.at || !(target instanceof Element)) return;
  const tap = tapOf(event, target);
  // Who points with a mouse means what is new, as do scripts that drive one. Double clicks are a habit there, too.
  const isMouse = event instanceof PointerEvent && event.pointerType === 'mouse';
  if (isSecond(tap) || (!isMouse && isUnseen(tap, target))) {
    event.stopImmediatePropagation();
    event.preventDefault();
    return;
  }
  last = tap;
  // Who has closed it knows what lies below.
  setTimeout(() => (uncovered = -NOTICE));
}

function tapOf({ timeStamp: at, clientX: x, clientY: y }: MouseEvent, target: Element): Tap {
  const button = buttonOf(target);
  return { at, x, y, box: button.getBoundingClientRect(), name: nameOf(button), again: isForMany(target) };
}

const buttonOf = (target: Element) => target.closest<HTMLElement>(BUTTONS) ?? (target as HTMLElement);

const isForMany = (target: Element): boolean => target.closest('[data-again]') !== null;

function nameOf(button: HTMLElement): string {
  // What is tapped again and again may say something else each time.
  const says = isForMany(button) ? [] : [JSON.stringify(button.dataset), button.textContent?.trim()];
  return [button.localName, button.id, ...says].join();
}

/** The button beside the first hears at once. */
function isSecond({ at, x, y, again }: Tap): boolean {
  if (!last || at - last.at >= NOTICE || (again && last.again)) return false;
  const { left, right, top, bottom } = last.box;
  const isInside = left <= x && x <= right && top <= y && y <= bottom;
  return isInside && Math.hypot(x - last.x, y - last.y) <= SPOT;
}

function isUnseen({ at, name }: Tap, target: Element): boolean {
  const fresh = freshAround(target.closest(NEVER_NEW) ?? target, at);
  // The same button may have been drawn anew.
  if (name === last?.name) return fresh !== undefined && isLayer(fresh);
  return (fresh !== undefined && !wasThere(target, at)) || (at - uncovered < NOTICE && !target.closest(LAYERS));
}

/** Who chooses a tab may go on to the next at once, though the answer has drawn all of them anew. */
function wasThere(target: Element, at: number): boolean {
  const tapped = buttonOf(target);
  const place = placeOf(tapped);
  const isThere = (button: Element) =>
    placeOf(button as HTMLElement) === place && !button.closest(UNSEEN) && !freshAround(button, at);
  return [...recent]
    .flat()
    .some(
      (change) =>
        !freshAround(change.target as Element, at) &&
        [...change.removedNodes].some(
          (node) => node instanceof Element && [node, ...node.querySelectorAll(tapped.localName)].some(isThere),
        ),
    );
}

/** A button as the player knows it: many rows have the same. */
const placeOf = (button: HTMLElement): string => [nameOf(button), button.closest(ROWS)?.textContent].join();

/** The outermost element around the tap that has just appeared. */
function freshAround(target: Element, at: number): Element | undefined {
  let fresh: Element | undefined;
  for (let element: Element | null = target; element; element = element.parentElement) {
    if (at - (appeared.get(element) ?? -NOTICE) < NOTICE) fresh = element;
  }
  return fresh;
}

/** Whole cards, panels and screens are new. A row or a button may be the one that was there, drawn again. */
const isLayer = (element: Element): boolean => element.matches(LAYERS) || SCREENS.has(element.parentElement?.id ?? '');
