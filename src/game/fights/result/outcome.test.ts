import { expect, test } from 'vitest';
import type { FightAnswer, FightResponse } from '../answers';
import type { FightOrigin } from '../attack';
import { outcomeOf } from './outcome';

const ATTACK = { action: { state: 'attack' } };
const BOUNTY: FightOrigin = { is_hitlist: true };
const RIVAL: FightOrigin = { is_rival: true };
const INTRO = { intro_active: true };
const UNDEAD = { atk_type: 'attack_dead' } as const;

/** A letter for each flag: the player fell, a random fight is offered, the opponent can't be attacked again. */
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
  [{ ...ATTACK, txn: false, att_dead: true }, 'fight lost fell'],
  [{ action: { state: 'bounty-attack' }, txn: true }, 'fight won', BOUNTY],
  [{ action: { state: 'bounty-attack' }, txn: 'false' }, 'fight lost', BOUNTY],
  [{ action: { state: 'offer-stamina' }, txn: false }, 'tired'],
  [{ action: { state: 'heal-user' }, txn: false }, 'weak'],
  [{ action: { state: 'dance' }, txn: true }, 'refused'],

  [{ txn: 1 }, 'fight won'],
  [{ txn: 'true', def_dead: true }, 'fight won random over'],
  [{ txn: 1, def_dead: true }, 'fight won over', BOUNTY],
  [{ txn: 1, def_dead: true }, 'fight won over', {}, INTRO],
  [{ txn: 1, def_dead: true, att_dead: true }, 'fight won fell over'],
  [{ txn: 'false' }, 'fight lost random over'],
  [{ txn: 0, hitlist_cash: 900 }, 'fight lost over', BOUNTY],
  [{ txn: 0, hitlist_cash: 900, def_dead: true }, 'fight lost random over'],
  [{ txn: '0', def_dead: true }, 'late lost random over'],
  [{ txn: 0, hitlist_cash: null, att_dead: '0', def_dead: '0' } as object, 'refused', BOUNTY],
  [{ txn: false, msg: 'Not today.' }, 'refused random'],
  [{ txn: false, msg: 'Not today.' }, 'refused', BOUNTY],
  [{ txn: false, msg: 'Not today.' }, 'refused', {}, INTRO],
  [{ txn: false, msg: 'Out of your XP range.' }, 'refused random', {}, INTRO],
  [{ txn: false, blocked: true }, 'blocked random'],
  [{ msg: 'Who knows?' }, 'refused random'],
])('%j is %s %j %j', (response, expected, origin = {}, more = {}) => {
  const { kind, won, fell, random, over } = outcomeOf({ response, ...more }, origin);
  const result = won === undefined ? '' : won ? 'won' : 'lost';
  const words = [kind, result, fell && 'fell', random && 'random', over && 'over'];
  expect(words.filter(Boolean).join(' ')).toBe(expected);
});
