import type { Orrin } from '../orrin';

/** Milliseconds that players need to notice something new under their finger. */
const REACTION_TIME = 400;
/** Two quick taps within this distance count as one. In pixels. */
const SAME_SPOT_DISTANCE = 25;
const BUTTONS = 'a, button, label, summary, li, [id]';
const ROWS = 'li, .row, .ware, .arm';
const LAYERS = '.shade, .card, .panel';
/** Their text changes constantly, but a tap always does the same. */
const ALWAYS_READY = '.chat-strip, #host_char_contents';

/** The last accepted tap, with the position of its button at that time. */
let lastTap: { at: number; x: number; y: number; box: DOMRect; identity: string; isRepeatable: boolean } | undefined;
/** When each node was added to the page or became visible. */
const appearedAt = new WeakMap<Node, number>();
/** Nodes removed in the last moments, each with its former parent. */
const formerParents = new Map<Node, Node>();

/**
 * Ignores taps that the player can't have meant. Many people tap twice by habit, and a fast second tap could hit a
 * button that has just appeared: on a card that slides up, on a new screen, or in the footer below a closed card. So a
 * quick second tap at the same spot is ignored, unless its button has `data-again`, and so is a tap on anything that
 * has just appeared.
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
  // Accept clicks from scripts and the keyboard. A tap on a label also clicks its field at the same moment.
  if (!isTrusted || !detail || at === lastTap?.at || !(target instanceof Element)) return;
  // Mouse users aim at what they see, even if it is new, but many double-click by habit.
  const isMouse = event instanceof PointerEvent && event.pointerType === 'mouse';
  if (isDoubleTap(event, target) || (!isMouse && isUnseen(target, at))) {
    event.stopImmediatePropagation();
    event.preventDefault();
    return;
  }
  const button = buttonOf(target);
  lastTap = {
    at,
    x,
    y,
    box: button.getBoundingClientRect(),
    identity: identityOf(button),
    isRepeatable: allowsQuickTaps(button),
  };
  // After closing a card, the player may tap what was below it.
  setTimeout(() => appearedAt.delete(document.body));
}

/** Returns whether this is a quick second tap at the same spot. A neighbouring button reacts at once. */
function isDoubleTap({ timeStamp, clientX: x, clientY: y }: MouseEvent, target: Element): boolean {
  if (!lastTap || timeStamp - lastTap.at >= REACTION_TIME || (lastTap.isRepeatable && allowsQuickTaps(target)))
    return false;
  const { left, right, top, bottom } = lastTap.box;
  const isInside = left <= x && x <= right && top <= y && y <= bottom;
  return isInside && Math.hypot(x - lastTap.x, y - lastTap.y) <= SAME_SPOT_DISTANCE;
}

const isUnseen = (target: Element, at: number): boolean =>
  isNew(target.closest(ALWAYS_READY) ?? target, at) && !existedBefore(buttonOf(target), at);

/** Returns whether the node, or an element around it, has just appeared. */
function isNew(node: Node | null | undefined, at: number): boolean {
  if (!node) return false;
  return (
    at - (appearedAt.get(node) ?? -REACTION_TIME) < REACTION_TIME ||
    isNew(node.parentNode ?? formerParents.get(node), at)
  );
}

/** Returns whether the button was on the page before and has only been redrawn, as tabs are after each tap. */
function existedBefore(button: HTMLElement, at: number): boolean {
  const identity = identityOf(button);
  // The button of the last tap may do something new now, which the player hasn't seen yet.
  if (identity === lastTap?.identity && !lastTap.isRepeatable) return false;
  const buttonsOf = (node: Node) =>
    node instanceof HTMLElement ? [node, ...node.querySelectorAll<HTMLElement>(button.localName)] : [];
  return [...formerParents.keys()]
    .flatMap(buttonsOf)
    .some((former) => identityOf(former) === identity && !isNew(former, at));
}

/**
 * Identifies a button as the player sees it. The text of its row is part of that, since many rows have the same
 * buttons, but numbers aren't, since they change.
 */
function identityOf(button: HTMLElement): string {
  const content = allowsQuickTaps(button) ? [] : [button.textContent, JSON.stringify(button.dataset)];
  return [button.id, ...content, button.closest(ROWS)?.textContent?.replace(/\d/g, '')].join();
}

const buttonOf = (target: Element) => target.closest<HTMLElement>(BUTTONS) ?? (target as HTMLElement);

/** Returns whether every quick tap on the button counts, such as those that raise a skill. */
const allowsQuickTaps = (target: Element): boolean => target.closest('[data-again]') !== null;

function recordChanges(changes: MutationRecord[]): void {
  const now = performance.now();
  for (const { addedNodes, removedNodes, target, oldValue } of changes) {
    for (const node of addedNodes) appearedAt.set(node, now);
    for (const node of removedNodes) formerParents.set(node, target);
    // An element may have been on the page before, but hidden.
    if (isHidden(oldValue) && !isHidden((target as Element).getAttribute('class'))) appearedAt.set(target, now);
    // Everything below a closed card is new to the player, unless another card has replaced it.
    if ([...removedNodes].some(isLayer) && ![...addedNodes].some(isLayer)) appearedAt.set(document.body, now);
  }
  // Keep the removed nodes for a while, because a busy page handles taps late.
  setTimeout(() => {
    for (const { removedNodes } of changes) for (const node of removedNodes) formerParents.delete(node);
  }, 2 * REACTION_TIME);
}

const isHidden = (classes: string | null): boolean => /\b(hide|invisible)(\s|$)/.test(classes ?? '');

const isLayer = (node: Node): boolean => node instanceof Element && node.matches(LAYERS);
