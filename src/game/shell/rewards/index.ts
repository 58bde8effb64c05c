export { type Amount, amount, type Count, change, colourOf, gain, numberIn } from './amounts';
export { type Item, itemTile, namesOf, RARITIES } from './items';
export { type Prize, PrizeRowView } from './prize-row-view';
