export * from './characters';
export * from './later';
export * from './login';
