export { later as social } from './later';
