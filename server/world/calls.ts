import { DAY, keepFor, now } from './clock';
import { countDeeds } from './deeds';
import { note } from './history';
import type { Player } from './player';
import { refusal } from './refusal';
import { soon } from './soon';

/** What somebody calls their allies for: a hand with an adventure, in a fight, or with a slap. */
export type Cause = 'quest' | 'battle' | 'punch';

export interface Call {
  cause: Cause;
  /** The adventure, or who has to be dealt with. */
  id: number;
  name: string;
  at: number;
  helper?: Player;
}

/** For both of them. */
const COINS = 40;
/** Seconds until a neighbour has found their boots. */
const THOUGHT = 40;

const TOO_LATE = 'Your friend no longer needs help.';

/** What a player has called for today. */
export const callsOf = keepFor(DAY, (_player: Player): Call[] => []);

export const hasCalled = (player: Player, cause: Cause, id: number): boolean =>
  callsOf(player).some((call) => call.cause === cause && call.id === id);

/** All allies hear it. Neighbours leave it to players, where there are any. */
export function callAllies(player: Player, cause: Cause, id: number, name: string): void {
  callsOf(player).push({ cause, id, name, at: now() });
  const allies = [...player.allies];
  const [neighbour] = allies;
  const isAlone = allies.every(({ isNeighbour }) => isNeighbour);
  if (neighbour && isAlone && !player.isNeighbour) {
    soon(player, THOUGHT, () => answerCall(neighbour, player, cause, id));
  }
}

/** Who comes first helps. Says why not, if somebody else has. */
export function answerCall(helper: Player, friend: Player | undefined, cause: Cause, id: number): string | undefined {
  const call = friend && callsOf(friend).find((each) => each.cause === cause && each.id === id);
  if (!call || !friend.allies.has(helper)) return TOO_LATE;
  if (call.helper) return 'Somebody was faster.';
  call.helper = helper;
  for (const player of [helper, friend]) player.cash += COINS;
  helper.gainExperience(1);
  countDeeds(helper, { answers: 1 });
  note(friend, { type: 'help', title: 'Help', text: `${helper.name} has helped you: ${call.name}.`, other: helper });
  return undefined;
}

/** What the helper hears. */
export function answered(helper: Player, friend: Player | undefined, cause: Cause, id: string) {
  const msg = answerCall(helper, friend, cause, Number(id));
  if (msg) return { response: refusal(msg) };
  return { response: { txn: true, msg: `${friend?.name} will name a goat after you.`, cash: COINS, xp: 1 } };
}
