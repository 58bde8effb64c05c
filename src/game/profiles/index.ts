export * from './own';
export * from './player';
