import './names';

export { InlineCardView } from './inline-card-view';
