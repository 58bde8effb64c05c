export { later as battleRoyale } from './later';
