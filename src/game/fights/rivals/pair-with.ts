import type { Framework } from '../../../framework/index';

/** The blacklist's paths name the player first, then whom it is about. */
export function pairWith(framework: Framework, other: unknown): string {
  const user = framework.fetchObject('user') || undefined;
  return `${user?.get('user_id')}/${other}`;
}
