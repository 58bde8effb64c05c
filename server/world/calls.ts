import { countActions } from './actions';
import { createPeriodStore, DAY, now } from './clock';
import { escapeHtml } from './escape-html';
import { addToHistory } from './history';
import type { Player } from './player';
import { refusal } from './refusal';
import { schedule } from './schedule';

/** What a player needs help with: an adventure, a fight, or an opponent to slap. */
export type CallReason = 'quest' | 'battle' | 'punch';

export interface Call {
  reason: CallReason;
  /** Id of the adventure or the opponent. */
  id: number;
  name: string;
  at: number;
  helper?: Player;
}

/** Coins for the helper, and as many for the player who called. */
const HELP_COINS = 40;
/** Seconds until a neighbour answers a call. */
const REPLY_DELAY = 40;

const TOO_LATE = 'Your friend no longer needs help.';

/** The player's calls for help today. */
export const callsOf = createPeriodStore(DAY, (_player: Player): Call[] => []);

export const hasCalled = (player: Player, reason: CallReason, id: number): boolean =>
  callsOf(player).some((call) => call.reason === reason && call.id === id);

/** Calls all allies for help. A neighbour answers only if the server plays all of them. */
export function callAllies(player: Player, reason: CallReason, id: number, name: string): void {
  callsOf(player).push({ reason, id, name, at: now() });
  const allies = [...player.allies];
  const [neighbour] = allies;
  const isAlone = allies.every(({ isNeighbour }) => isNeighbour);
  if (neighbour && isAlone && !player.isNeighbour) {
    schedule(player, REPLY_DELAY, () => answerCall(neighbour, player, reason, id));
  }
}

/** Answers a friend's call for help. Only the first helper counts: returns the reason if the call is closed. */
export function answerCall(
  helper: Player,
  friend: Player | undefined,
  reason: CallReason,
  id: number,
): string | undefined {
  const call = friend && callsOf(friend).find((each) => each.reason === reason && each.id === id);
  if (!call || !friend.allies.has(helper)) return TOO_LATE;
  if (call.helper) return 'Another player was faster.';
  call.helper = helper;
  for (const player of [helper, friend]) player.cash += HELP_COINS;
  helper.gainExperience(1);
  countActions(helper, { answers: 1 });
  addToHistory(friend, {
    type: 'help',
    title: 'Help',
    text: `${helper.name} has helped you: ${call.name}.`,
    other: helper,
  });
  return undefined;
}

/** Answers a friend's call for help and returns the server's response. */
export function answerCallRequest(helper: Player, friend: Player | undefined, reason: CallReason, id: string) {
  const msg = answerCall(helper, friend, reason, Number(id));
  if (msg) return { response: refusal(msg) };
  return {
    response: {
      txn: true,
      msg: `${escapeHtml(friend?.name ?? '')} will name a goat after you.`,
      cash: HELP_COINS,
      xp: 1,
    },
  };
}
