/** Keeps the focused field visible when the on-screen keyboard covers half of the page. */
export function keepFocusedFieldVisible(): void {
  const show = () => {
    const { activeElement: field } = document;
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
  };
  new ResizeObserver(show).observe(document.body);
}
