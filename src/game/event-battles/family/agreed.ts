import { accepted } from '../../shell';
import type { Verdict } from '../../views/refusals';

/** What a war answers, if it says yes: a reason alone, or a code, may come without a no. */
export const agreed = <R extends Verdict>({ response }: { response?: R }): R | undefined => accepted(response);
