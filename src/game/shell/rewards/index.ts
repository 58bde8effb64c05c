export { type Amount, amount, change, colourOf, gain, gainsOf } from './amounts';
export { type Item, itemTile, namesOf, RARITIES } from './items';
export { type Prize, PrizeRowView } from './prize-row-view';
