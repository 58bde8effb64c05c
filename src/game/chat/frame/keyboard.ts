/** Keeps the last visible message in sight when the keyboard shrinks the page. */
export function keepScrollPosition(viewport: Element): void {
  let height = viewport.clientHeight;
  const follow = () => {
    const { clientHeight, scrollHeight, scrollTop } = viewport;
    const isAtEnd = scrollHeight - scrollTop - clientHeight < 1;
    if (!isAtEnd) viewport.scrollTop += height - clientHeight;
    height = clientHeight;
  };
  new ResizeObserver(follow).observe(viewport);
}
