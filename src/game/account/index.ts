export * from './later';
export * from './login';
