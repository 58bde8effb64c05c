import type { Verdict } from '../../src/game/event-battles/answers';

export const UNKNOWN = 'Nobody here answers to that name.';
export const FORGOTTEN = 'Nobody remembers that war.';

export const verdict = (refusal: string | undefined, msg?: string): Verdict => ({ txn: !refusal, msg: refusal ?? msg });
