import { expect, test } from 'vitest';
import type { FightAnswer, FightResponse } from '../answers';
import type { FightOrigin } from '../attack';
import { outcomeOf } from './outcome';

const ATTACK = { action: { state: 'attack' } };
const BOUNTY: FightOrigin = { is_hitlist: true };
const RIVAL: FightOrigin = { is_rival: true };
const INTRO = { intro_active: true };
const UNDEAD = { atk_type: 'attack_dead' } as const;

/** The expected text lists the kind, the winner and the flags that are set. */
test.each<[FightResponse, string, FightOrigin?, Partial<FightAnswer>?]>([
  [{ ...ATTACK, txn: true }, 'fight won'],
  [{ ...ATTACK, txn: '1' }, 'fight won'],
  [{ ...ATTACK, txn: 7 }, 'fight won'],
  [{ ...ATTACK, txn: true, def_dead: true }, 'fight won'],
  [{ ...ATTACK, txn: true, disable_target_attack: true }, 'fight won over'],
  [{ ...ATTACK, txn: true }, 'fight won over', {}, UNDEAD],
  [{ ...ATTACK, txn: false }, 'fight lost random'],
  [{ ...ATTACK, txn: 0 }, 'fight lost random'],
  [{ ...ATTACK, txn: '0' }, 'fight lost random'],
  [{ ...ATTACK, txn: '' }, 'fight lost random'],
  [{ ...ATTACK, txn: 'false' }, 'fight lost random'],
  [{ ...ATTACK, txn: false }, 'fight lost', RIVAL],
  [{ ...ATTACK, txn: false }, 'fight lost', {}, INTRO],
  [{ ...ATTACK, txn: false }, 'fight lost over', {}, UNDEAD],
  [{ ...ATTACK, txn: false, att_dead: true }, 'fight lost knocked-out'],
  [{ action: { state: 'bounty-attack' }, txn: true }, 'fight won', BOUNTY],
  [{ action: { state: 'bounty-attack' }, txn: 'false' }, 'fight lost', BOUNTY],
  [{ action: { state: 'offer-stamina' }, txn: false }, 'no_stamina'],
  [{ action: { state: 'heal-user' }, txn: false }, 'no_health'],
  [{ action: { state: 'dance' }, txn: true }, 'refused'],

  [{ txn: 1 }, 'fight won'],
  [{ txn: 'true', def_dead: true }, 'fight won random over'],
  [{ txn: 1, def_dead: true }, 'fight won over', BOUNTY],
  [{ txn: 1, def_dead: true }, 'fight won over', {}, INTRO],
  [{ txn: 1, def_dead: true, att_dead: true }, 'fight won knocked-out over'],
  [{ txn: 'false' }, 'fight lost random over'],
  [{ txn: 0, hitlist_cash: 900 }, 'fight lost over', BOUNTY],
  [{ txn: 0, hitlist_cash: 900, def_dead: true }, 'fight lost random over'],
  [{ txn: '0', def_dead: true }, 'too_late lost random over'],
  [{ txn: 0, hitlist_cash: null, att_dead: '0', def_dead: '0' } as object, 'refused', BOUNTY],
  [{ txn: false, msg: 'Not today.' }, 'refused random'],
  [{ txn: false, msg: 'Not today.' }, 'refused', BOUNTY],
  [{ txn: false, msg: 'Not today.' }, 'refused', {}, INTRO],
  [{ txn: false, msg: 'Out of your XP range.' }, 'refused random', {}, INTRO],
  [{ txn: false, blocked: true }, 'blocked random'],
  [{ msg: 'Who knows?' }, 'refused random'],
])('%j is %s %j %j', (response, expected, origin = {}, more = {}) => {
  const { kind, won, isKnockedOut, offersRandom, isOver } = outcomeOf({ response, ...more }, origin);
  const result = won === undefined ? '' : won ? 'won' : 'lost';
  const parts = [kind, result, isKnockedOut && 'knocked-out', offersRandom && 'random', isOver && 'over'];
  expect(parts.filter(Boolean).join(' ')).toBe(expected);
});
