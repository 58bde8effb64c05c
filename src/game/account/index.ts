export * from './characters';
export * from './later';
export * from './login';
export * from './settings';
