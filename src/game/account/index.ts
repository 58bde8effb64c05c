export * from './accounts';
export * from './characters';
export * from './forum';
export * from './login';
export * from './settings';
export * from './support';
export * from './survey';
