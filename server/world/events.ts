/**
 * Creates an event. The first function of the pair registers a callback, the second one calls all of them:
 *
 *   export const [whenPaid, tellOfPayment] = createEvent<[Player, points: number]>();
 */
export function createEvent<Details extends unknown[]>() {
  const callbacks: ((...details: Details) => void)[] = [];
  const register = (callback: (...details: Details) => void): void => void callbacks.push(callback);
  const trigger = (...details: Details): void => {
    for (const callback of callbacks) callback(...details);
  };
  return [register, trigger] as const;
}
