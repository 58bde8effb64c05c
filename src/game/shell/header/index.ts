import './names';

export { HeaderView } from './header-view';
