/** A picture that doesn't load leaves its plate empty. Browsers would show a sign of their own there. */
export function hideBrokenPictures(): void {
  const mark = ({ type, target }: Event) =>
    void (target instanceof HTMLImageElement && target.classList.toggle('broken', type === 'error'));
  // They don't bubble.
  for (const event of ['error', 'load']) document.addEventListener(event, mark, true);
}
