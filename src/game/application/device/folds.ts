/** Scrolls to a section that the player opens, since its content may be below the edge of the screen. */
export function scrollToOpenedSections(): void {
  document.addEventListener('click', ({ target }) => {
    const section = target instanceof Element && target.closest('summary')?.parentElement;
    if (!(section instanceof HTMLDetailsElement) || section.open) return;
    const show = () => section.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
    section.addEventListener('toggle', show, { once: true });
  });
}
