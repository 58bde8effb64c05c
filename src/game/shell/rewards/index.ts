export { type Amount, amount, gain, gainsOf, iconColourOf, strengthChange } from './amounts';
export { type Item, itemTile, namesOf, RARITIES } from './items';
export { type Prize, PrizeRowView } from './prize-row-view';
