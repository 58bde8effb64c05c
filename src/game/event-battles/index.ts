export * from './arena';
export * from './later';
