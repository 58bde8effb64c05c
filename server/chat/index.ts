export { greet as chatLine } from './line';
export { opening as chat } from './opening';
