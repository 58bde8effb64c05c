import { type ParseArgsConfig, parseArgs } from 'node:util';

/** What whoever calls a script can mend. They read this sentence, not where it was noticed. */
export class Mistake extends Error {}

export function stop(reason: unknown): never {
  console.error(reason instanceof Mistake ? reason.message : reason);
  process.exit(1);
}

/** The options that a script was called with. */
export function readOptions<const T extends NonNullable<ParseArgsConfig['options']>>(options: T) {
  try {
    return parseArgs({ options }).values;
  } catch (error) {
    const [reason] = (error as Error).message.split('. ');
    const known = Object.keys(options).map((name) => `--${name}`);
    return stop(`${reason}. There is only ${known.join(', ')}.`);
  }
}
