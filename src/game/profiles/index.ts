export * from './later';
export * from './own';
