/** Makes a table that is safe to read with keys from requests: any other object also has a "constructor". */
export const table = <T extends object>(entries: T): T => Object.assign(Object.create(null), entries);
