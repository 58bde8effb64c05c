/** Merges responses. Lists are joined, objects merged field by field; for all other values the last one counts. */
export function mergeAnswers(answer: object, ...additions: object[]): object {
  const joined: Record<string, unknown> = { ...answer };
  for (const [field, value] of additions.flatMap(Object.entries)) {
    const other = joined[field];
    if (Array.isArray(other) && Array.isArray(value)) joined[field] = [...other, ...value];
    else if (isRecord(other) && isRecord(value)) joined[field] = mergeAnswers(other, value);
    else if (value !== undefined) joined[field] = value;
  }
  return joined;
}

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
