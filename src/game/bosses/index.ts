export { BossModel } from './boss-model';
export * from './later';
