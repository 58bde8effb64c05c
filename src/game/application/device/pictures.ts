/** Marks pictures that fail to load, so that CSS can hide the browser's icon for broken images. */
export function hideBrokenPictures(): void {
  const mark = ({ type, target }: Event) =>
    void (target instanceof HTMLImageElement && target.classList.toggle('broken', type === 'error'));
  // These events don't bubble, so they are captured.
  for (const event of ['error', 'load']) document.addEventListener(event, mark, true);
}
