/** Logs what a real device would show, or send to another service. */
export const logAction = (what: string, ...details: unknown[]): void => console.info(`device :: ${what}`, ...details);
