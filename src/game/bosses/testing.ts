import type { RaidParty } from './record';

/** Makes the party of a raid for tests. */
export const partyOf = (fields: Partial<RaidParty> = {}): RaidParty => ({
  _id: 77,
  boss_id: 7,
  user_id: 1001,
  start_ts: 9,
  owner_alias: 'Ylva',
  num_helpers: 3,
  defense: 1,
  max_defense: 1,
  ...fields,
});
