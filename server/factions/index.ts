export { later as factions } from './later';
