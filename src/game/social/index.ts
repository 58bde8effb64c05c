export * from './alerts/later';
export * from './boosts/later';
export * from './clan/later';
export * from './gifts/later';
export * from './invites/later';
export * from './news/later';
