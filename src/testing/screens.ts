import { vi } from 'vitest';
import type { Framework } from '../framework/index';

/** "quest_view.load" and what it was given. */
export type Call = [operation: string, ...args: unknown[]];

/**
 * Takes the place of every screen and writes down what is asked of it: for tests of what leads to screens.
 *
 *   const asked = recordScreens(framework);
 *   Router.redirect({ quests: [] });
 *   expect(asked).toEqual([['quest_view.load', { quests: [] }]]);
 */
export function recordScreens(framework: Framework): Call[] {
  const asked: Call[] = [];
  vi.spyOn(framework, 'fetchView').mockImplementation((key) => {
    const record = (_: object, operation: string) => {
      if (operation === 'attachCallback') return undefined;
      return (...args: unknown[]) => void asked.push([`${key}.${operation}`, ...args]);
    };
    return new Proxy({}, { get: record }) as never;
  });
  return asked;
}
