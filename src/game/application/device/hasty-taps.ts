import type { Orrin } from '../orrin';

/** Milliseconds until a player can have seen what is new under their finger. */
const REACTION_TIME = 400;
/** Pixels of the page between two taps that are meant as one. */
const SAME_SPOT_DISTANCE = 25;
const BUTTONS = 'a, button, label, summary, li, [id]';
const ROWS = 'li, .row, .ware, .arm';
const LAYERS = '.shade, .card, .panel';
/** Their words change all the time, and where they lead stays. */
const ALWAYS_READY = '.chat-strip, #host_char_contents';

/** The last tap that was heard, with its button as it stood then. */
let lastTap: { at: number; x: number; y: number; box: DOMRect; name: string; again: boolean } | undefined;
/** When each part of the page has come. */
const appearedAt = new WeakMap<Node, number>();
/** What has gone lately, with what it stood in. */
const formerParents = new Map<Node, Node>();

/**
 * Many people tap twice by habit, and whoever taps fast would buy or leave what they have never seen: a card slides up
 * under the finger, a new screen has another button there, a card closes and the footer lies below. So the second of
 * two quick taps at one spot isn't heard, unless its button has `data-again`, nor is a tap on what has just appeared.
 */
export const hastyTaps = {
  ignoreHastyTaps(this: Orrin): void {
    const attributes = { attributeFilter: ['class'], attributeOldValue: true };
    new MutationObserver(recordChanges).observe(document, { subtree: true, childList: true, ...attributes });
    document.addEventListener('click', ignoreHasty, { capture: true });
  },
};

function ignoreHasty(event: MouseEvent): void {
  const { target, isTrusted, detail, timeStamp: at, clientX: x, clientY: y } = event;
  // Scripts and keyboards know what they tap, and a label taps its field at the same moment.
  if (!isTrusted || !detail || at === lastTap?.at || !(target instanceof Element)) return;
  // Who points with a mouse means what is new, as do scripts that drive one. Double clicks are a habit there, too.
  const isMouse = event instanceof PointerEvent && event.pointerType === 'mouse';
  if (isDoubleTap(event, target) || (!isMouse && isUnseen(target, at))) {
    event.stopImmediatePropagation();
    event.preventDefault();
    return;
  }
  const button = buttonOf(target);
  lastTap = { at, x, y, box: button.getBoundingClientRect(), name: identityOf(button), again: allowsQuickTaps(button) };
  // Who has closed a card knows what lies below.
  setTimeout(() => appearedAt.delete(document.body));
}

/** The button beside the first hears at once. */
function isDoubleTap({ timeStamp, clientX: x, clientY: y }: MouseEvent, target: Element): boolean {
  if (!lastTap || timeStamp - lastTap.at >= REACTION_TIME || (lastTap.again && allowsQuickTaps(target))) return false;
  const { left, right, top, bottom } = lastTap.box;
  const isInside = left <= x && x <= right && top <= y && y <= bottom;
  return isInside && Math.hypot(x - lastTap.x, y - lastTap.y) <= SAME_SPOT_DISTANCE;
}

const isUnseen = (target: Element, at: number): boolean =>
  isNew(target.closest(ALWAYS_READY) ?? target, at) && !existedBefore(buttonOf(target), at);

/** By itself, or with what it stands in. */
function isNew(node: Node | null | undefined, at: number): boolean {
  if (!node) return false;
  return (
    at - (appearedAt.get(node) ?? -REACTION_TIME) < REACTION_TIME ||
    isNew(node.parentNode ?? formerParents.get(node), at)
  );
}

/** Who chooses a tab may go on to the next at once, though the answer has drawn all of them anew. */
function existedBefore(button: HTMLElement, at: number): boolean {
  const name = identityOf(button);
  // What the last tap on it has led to is yet to be seen.
  if (name === lastTap?.name && !lastTap.again) return false;
  const buttonsOf = (node: Node) =>
    node instanceof HTMLElement ? [node, ...node.querySelectorAll<HTMLElement>(button.localName)] : [];
  return [...formerParents.keys()]
    .flatMap(buttonsOf)
    .some((former) => identityOf(former) === name && !isNew(former, at));
}

/** A button as the player knows it: many rows have the same, and what is counted there changes. */
function identityOf(button: HTMLElement): string {
  const says = allowsQuickTaps(button) ? [] : [button.textContent, JSON.stringify(button.dataset)];
  return [button.id, ...says, button.closest(ROWS)?.textContent?.replace(/\d/g, '')].join();
}

const buttonOf = (target: Element) => target.closest<HTMLElement>(BUTTONS) ?? (target as HTMLElement);

/** Players tap it quickly and mean each tap. */
const allowsQuickTaps = (target: Element): boolean => target.closest('[data-again]') !== null;

function recordChanges(changes: MutationRecord[]): void {
  const now = performance.now();
  for (const { addedNodes, removedNodes, target, oldValue } of changes) {
    for (const node of addedNodes) appearedAt.set(node, now);
    for (const node of removedNodes) formerParents.set(node, target);
    // Scripts also show what has been on the page before.
    if (isHidden(oldValue) && !isHidden((target as Element).getAttribute('class'))) appearedAt.set(target, now);
    // All that lay below a card is new, unless the next one has taken its place.
    if ([...removedNodes].some(isLayer) && ![...addedNodes].some(isLayer)) appearedAt.set(document.body, now);
  }
  // A busy page hears late of a tap.
  setTimeout(() => {
    for (const { removedNodes } of changes) for (const node of removedNodes) formerParents.delete(node);
  }, 2 * REACTION_TIME);
}

const isHidden = (classes: string | null): boolean => /\b(hide|invisible)(\s|$)/.test(classes ?? '');

const isLayer = (node: Node): boolean => node instanceof Element && node.matches(LAYERS);
