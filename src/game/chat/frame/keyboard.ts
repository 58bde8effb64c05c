/** The keyboard takes half of the page. What stood right above it stays in sight. */
export function keepSight(viewport: Element): void {
  let height = viewport.clientHeight;
  const follow = () => {
    const { clientHeight, scrollHeight, scrollTop } = viewport;
    const isAtEnd = scrollHeight - scrollTop - clientHeight < 1;
    if (!isAtEnd) viewport.scrollTop += height - clientHeight;
    height = clientHeight;
  };
  new ResizeObserver(follow).observe(viewport);
}
