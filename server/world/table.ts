/** For entries that are looked up by names from outside: any other table also has a "constructor". */
export const table = <T extends object>(entries: T): T => Object.assign(Object.create(null), entries);
