export { later as chat } from './later';
