/** A keyboard takes half of the page. The field that it is for stays in sight, whatever it stands in. */
export function keepFocusedFieldVisible(): void {
  const show = () => {
    const { activeElement: field } = document;
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
  };
  new ResizeObserver(show).observe(document.body);
}
