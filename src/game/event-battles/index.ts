export * from './arena';
export * from './guilds';
