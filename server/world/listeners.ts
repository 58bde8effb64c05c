/**
 * Creates an event. The first function of the pair registers a callback, the second one calls all of them:
 *
 *   export const [whenPaid, tellOfPayment] = listeners<[Player, points: number]>();
 */
export function listeners<News extends unknown[]>() {
  const all: ((...news: News) => void)[] = [];
  const add = (listener: (...news: News) => void): void => void all.push(listener);
  const tell = (...news: News): void => {
    for (const hear of all) hear(...news);
  };
  return [add, tell] as const;
}
