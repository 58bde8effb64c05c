export * from './cards';
export { countDown } from './countdown';
export * from './cross-platform';
export * from './filters';
export * from './footer';
export * from './header';
export * from './menu';
export * from './panels';
export { addRows, drawRows } from './rows';
