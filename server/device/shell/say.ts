/** What a real device would show or send elsewhere is told in the console. */
export const say = (what: string, ...details: unknown[]): void => console.info(`device :: ${what}`, ...details);
