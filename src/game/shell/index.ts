export * from './filters';
export * from './panels';
