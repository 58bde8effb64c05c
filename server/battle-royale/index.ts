export { later as battleRoyale } from './later';
export { login as matchLine } from './login';
