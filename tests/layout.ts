/**
 * Returns the faults of the current screen's layout: texts that are cut off or stick out of their box, icons without a
 * picture, and buttons that are off the page or covered. It runs in the page, so it can't use anything outside itself.
 *
 * Returns undefined while something moves. This check has to be part of the function, because a banner may start to move
 * at any time.
 */
export function layoutFaults(): string[] | undefined {
  const isMoving = document.getAnimations().some(({ playState, effect }) => {
    // Longer animations are glows and the like, which don't move anything.
    return playState === 'running' && Number(effect?.getComputedTiming().activeDuration) < 3000;
  });
  // Panels and notices wait below the page for a moment before they slide in.
  const isAboutToSlideIn = document.querySelector('.translate-y-200:not([inert])') !== null;
  if (isMoving || isAboutToSlideIn || [...document.querySelectorAll('.slider')].some(isSliding)) return undefined;

  const faults: string[] = [];
  // Lay out everything now. The browser skips parts that are off the screen, and only catches up in the next frame.
  const style = document.head.appendChild(document.createElement('style'));
  style.textContent = '* { content-visibility: visible !important }';
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) checkText(texts.currentNode as Text);
  for (const element of document.querySelectorAll('a, button, input, select, textarea')) checkTap(element);
  for (const icon of document.querySelectorAll('i[class*="icon-"]')) checkIcon(icon);
  style.remove();
  return faults;

  function checkText(text: Text): void {
    const parent = text.parentElement;
    if (!parent || !text.data.trim() || !isShown(parent)) return;
    const range = document.createRange();
    range.selectNode(text);
    const lines = [...range.getClientRects()];
    const height = Number.parseFloat(getComputedStyle(parent).fontSize);
    let [fitsX, fitsY, hasBox] = [true, true, false];
    for (const [box, style] of chain(parent)) {
      const isBlock = style.display !== 'inline' && style.display !== 'contents';
      const clips = style.overflowX !== 'visible';
      // The text must fit into the nearest box. Boxes around that one only matter if they cut off their content.
      if (!isBlock || (hasBox && !clips)) continue;
      hasBox = true;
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
    // The middle of a link with several lines may be empty, so try each line.
    const hits = [element.getBoundingClientRect(), ...element.getClientRects()].map(hitIn);
    const hit = hits.find((found) => found && element.contains(found)) ?? hits[0];
    const canSlide = chain(element).some(([, { overflowX }]) => scrolls(overflowX));
    if (!hit) {
      if (!canSlide) fault(element, 'lies off the page');
    } else if (!element.contains(hit) && !isLayer(hit, element)) fault(element, 'lies under', hit);
    if (scroller) scroller.scrollTop = before;
  }

  /** Finds icons that are missing in the style sheet, which only contains names that occur in a script or template. */
  function checkIcon(icon: Element): void {
    if (isShown(icon) && getComputedStyle(icon, '::before').content === 'none') fault(icon, 'has no picture');
  }

  /** A script moves the banners, so the browser doesn't list them among its animations. */
  function isSliding(strip: Element): boolean {
    const start = strip.getBoundingClientRect().left;
    const banners = [...strip.querySelectorAll('.slide')];
    return !banners.some((banner) => Math.abs(banner.getBoundingClientRect().left - start) < 1);
  }

  function isShown(element: Element): boolean {
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) return false;
    // Banners, the chat strip and the piggy bank may be partly or completely off the screen on purpose.
    if (!element.closest('.slide, .chat-strip, #piggy_bank_slider_container')) return true;
    const box = element.getBoundingClientRect();
    const { x } = middleOf(element);
    return chain(element).every(([up, { overflowX }]) => {
      const around = up.getBoundingClientRect();
      return overflowX === 'visible' || (overlaps(box, around) && x > around.left && x < around.right);
    });
  }

  /** Cards, panels and notices may cover the screen below them. */
  function isLayer(hit: Element, element: Element): boolean {
    const layer = hit.closest(
      '.stage, .shade, .bg-card, .panel, .toast, .cover, .login, #top-notification-wrapper, #piggy_bank_slider_container',
    );
    return layer !== null && !layer.contains(element);
  }

  /** Returns the element and its ancestors, each with its style. */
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
