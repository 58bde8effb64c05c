export { chests as loot } from './chests';
