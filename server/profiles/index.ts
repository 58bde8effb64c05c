export { later as profiles } from './later';
