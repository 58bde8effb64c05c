/**
 * What a player can't read or reach on the screen that shows: texts that are cut off or stick out of their box, icons
 * without a drawing, and what can be tapped but lies off the page or under something else. It runs in the page, all by
 * itself.
 *
 * Nothing while something moves. A banner may set off at any time, so whoever waits and measures later is too late.
 */
export function layoutFaults(): string[] | undefined {
  const isMoving = document.getAnimations().some(({ playState, effect }) => {
    // What takes longer only shines or beckons, in its place.
    return playState === 'running' && Number(effect?.getComputedTiming().activeDuration) < 3000;
  });
  // Panels and notices stand below the page for a moment before they slide in.
  const isToRise = document.querySelector('.translate-y-200:not([inert])') !== null;
  if (isMoving || isToRise || [...document.querySelectorAll('.slider')].some(isSliding)) return undefined;

  const faults: string[] = [];
  // What is laid out only in sight can't be hit before the next frame, which is too late here.
  const all = document.head.appendChild(document.createElement('style'));
  all.textContent = '* { content-visibility: visible !important }';
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) checkText(texts.currentNode as Text);
  for (const element of document.querySelectorAll('a, button, input, select, textarea')) checkTap(element);
  for (const icon of document.querySelectorAll('i[class*="icon-"]')) checkIcon(icon);
  all.remove();
  return faults;

  function checkText(text: Text): void {
    const parent = text.parentElement;
    if (!parent || !text.data.trim() || !isShown(parent)) return;
    const range = document.createRange();
    range.selectNode(text);
    const lines = [...range.getClientRects()];
    const height = Number.parseFloat(getComputedStyle(parent).fontSize);
    let [fitsX, fitsY, isHeld] = [true, true, false];
    for (const [box, style] of chain(parent)) {
      const isBlock = style.display !== 'inline' && style.display !== 'contents';
      const clips = style.overflowX !== 'visible';
      // The nearest box holds the text. Those around it matter where they cut it off.
      if (!isBlock || (isHeld && !clips)) continue;
      isHeld = true;
      fitsX &&= !scrolls(style.overflowX) && !(clips && style.textOverflow === 'ellipsis');
      fitsY &&= !scrolls(style.overflowY) && !(clips && style.webkitLineClamp !== 'none');
      const { left, right, top, bottom } = box.getBoundingClientRect();
      const sticksOut = lines.some((line) => {
        const middle = (line.top + line.bottom) / 2;
        const isWide = line.left < left - 1 || line.right > right + 1;
        const isHigh = middle - height / 2 < top - 1 || middle + height / 2 > bottom + 1;
        return (fitsX && isWide) || (fitsY && isHigh);
      });
      if (sticksOut) {
        fault(parent, 'sticks out of', box);
        return;
      }
    }
  }

  function checkTap(element: Element): void {
    if (!isShown(element) || element.matches('.disabled, :disabled')) return;
    const scroller = chain(element).find(([up, { overflowY }]) => up !== element && scrolls(overflowY))?.[0];
    const before = scroller?.scrollTop ?? 0;
    if (scroller) scroller.scrollTop += middleOf(element).y - middleOf(scroller).y;
    // A link may have several lines, with nothing of it in the middle.
    const hits = [element.getBoundingClientRect(), ...element.getClientRects()].map(hitIn);
    const hit = hits.find((found) => found && element.contains(found)) ?? hits[0];
    const canSlide = chain(element).some(([, { overflowX }]) => scrolls(overflowX));
    if (!hit) {
      if (!canSlide) fault(element, 'lies off the page');
    } else if (!element.contains(hit) && !isLayer(hit, element)) fault(element, 'lies under', hit);
    if (scroller) scroller.scrollTop = before;
  }

  /** The style sheet has only the names that stand whole in a script or template. */
  function checkIcon(icon: Element): void {
    if (isShown(icon) && getComputedStyle(icon, '::before').content === 'none') fault(icon, 'has no drawing');
  }

  /** Banners are moved by a script, which the browser doesn't count among what moves. */
  function isSliding(strip: Element): boolean {
    const start = strip.getBoundingClientRect().left;
    const banners = [...strip.querySelectorAll('.slide')];
    return !banners.some((banner) => Math.abs(banner.getBoundingClientRect().left - start) < 1);
  }

  function isShown(element: Element): boolean {
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) return false;
    // These wait beside the screen for their turn, have had it, or are on their way.
    if (!element.closest('.slide, .chat-strip, #piggy_bank_slider_container')) return true;
    const box = element.getBoundingClientRect();
    const { x } = middleOf(element);
    return chain(element).every(([up, { overflowX }]) => {
      const around = up.getBoundingClientRect();
      return overflowX === 'visible' || (overlaps(box, around) && x > around.left && x < around.right);
    });
  }

  /** Cards, panels and notices cover the screen below them, until they go. */
  function isLayer(hit: Element, element: Element): boolean {
    const layer = hit.closest(
      '.stage, .shade, .bg-card, .panel, .toast, .cover, .login, #top-notification-wrapper, #piggy_bank_slider_container',
    );
    return layer !== null && !layer.contains(element);
  }

  /** The element and those around it. */
  function chain(element: Element | null): [Element, CSSStyleDeclaration][] {
    if (!element || element === document.body) return [];
    return [[element, getComputedStyle(element)], ...chain(element.parentElement)];
  }

  function scrolls(overflow: string): boolean {
    return overflow === 'auto' || overflow === 'scroll';
  }

  function overlaps(a: DOMRect, b: DOMRect): boolean {
    return a.left < b.right - 2 && a.right > b.left + 2 && a.top < b.bottom - 2 && a.bottom > b.top + 2;
  }

  function middleOf(element: Element): { x: number; y: number } {
    const { left, right, top, bottom } = element.getBoundingClientRect();
    return { x: (left + right) / 2, y: (top + bottom) / 2 };
  }

  function hitIn({ left, right, top, bottom }: DOMRect): Element | null {
    return document.elementFromPoint((left + right) / 2, (top + bottom) / 2);
  }

  function fault(element: Element, what: string, other?: Element): void {
    faults.push([nameOf(element), what, other && nameOf(other)].join(' ').trim());
  }

  function nameOf(element: Element): string {
    const text = element.textContent?.trim().replace(/\s+/g, ' ').slice(0, 30);
    return `${element.localName}${element.id && `#${element.id}`}.${[...element.classList].join('.')} "${text}"`;
  }
}
