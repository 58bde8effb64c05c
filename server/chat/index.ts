export { later as chat } from './later';
export { login as chatLine } from './login';
