/** What opens below the edge of the screen would seem not to open at all. */
export function scrollToOpenedSections(): void {
  document.addEventListener('click', ({ target }) => {
    const section = target instanceof Element && target.closest('summary')?.parentElement;
    if (!(section instanceof HTMLDetailsElement) || section.open) return;
    const show = () => section.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
    section.addEventListener('toggle', show, { once: true });
  });
}
