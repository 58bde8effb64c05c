import { type ParseArgsConfig, parseArgs } from 'node:util';

/** An error that the user of a script can fix. Only its message is printed, without a stack trace. */
export class Mistake extends Error {}

export function stop(reason: unknown): never {
  console.error(reason instanceof Mistake ? reason.message : reason);
  process.exit(1);
}

/** Returns the options that a script was called with. An unknown option ends the script. */
export function readOptions<const T extends NonNullable<ParseArgsConfig['options']>>(options: T) {
  try {
    return parseArgs({ options }).values;
  } catch (error) {
    const [reason] = (error as Error).message.split('. ');
    const known = Object.keys(options).map((name) => `--${name}`);
    return stop(`${reason}. Known options: ${known.join(', ')}.`);
  }
}
