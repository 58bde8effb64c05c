const median = (values: number[]): number => [...values].sort((a, b) => a - b)[values.length >> 1] ?? Number.NaN;

const ms = (value: number): string => `${value.toFixed(value < 10 ? 1 : 0)} ms`;

/** Prints the game's time as a multiple of the fastest possible one. `aim` is the highest acceptable multiple. */
export function printRatio(name: string, game: number[], baseline: number[], aim: number): void {
  const [time, least] = [median(game), median(baseline)];
  print(name, `${ms(time)}, minimum ${ms(least)}: ${(time / least).toFixed(2)} times`, `${aim} times`);
}

export const printTime = (name: string, times: number[], aim: number): void => print(name, ms(median(times)), ms(aim));

export function print(name: string, figure: string, aim?: string): void {
  console.log(`${name.padEnd(35)} ${figure}${aim ? ` (aim: ${aim})` : ''}`);
}
