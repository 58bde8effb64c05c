export { later as chat } from './later';
export { greet as chatLine } from './line';
