export * from './later';
export * from './own';
export * from './player';
