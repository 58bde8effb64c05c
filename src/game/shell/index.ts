export * from './cards';
export { countDown } from './countdown';
export * from './filters';
export * from './panels';
export { addRows, drawRows } from './rows';
