/** Returns only the fields that have a value, since a form would send the others as empty texts. */
export function definedFields(fields: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value || value === 0));
}
