import { vi } from 'vitest';
import type { Framework } from '../framework/index';

/** An operation such as "quest_view.load", with its arguments. */
export type Call = [operation: string, ...args: unknown[]];

/**
 * Replaces all screens and records the calls to them. For tests of code that opens screens:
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
