export { type Gain, Gains } from './gains';
export { HeaderView } from './header-view';
