/** The server writes an empty list also as null, as an empty text or map, and one with gaps as a map. */
export function listOf<T>(list: readonly T[] | Record<string, T> | null | undefined): NonNullable<T>[] {
  return Object.values(list ?? []).filter((entry): entry is NonNullable<T> => entry !== null && entry !== undefined);
}
