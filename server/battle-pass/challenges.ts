import { type ActionCounts, canDoAction } from '../world/actions';
import { createPeriodStore, DAY, today } from '../world/clock';
import type { Player } from '../world/player';

export interface Challenge {
  title: string;
  /** The client's name for the screen on which the challenge is done. */
  type: string;
  action: keyof ActionCounts;
  times: number;
  /** Experience for the first completion. Each further one on the same day brings less. */
  payout: number;
}

/** Challenges in the order in which they come up, day by day. */
export const CHALLENGES: Challenge[] = [
  { title: 'Win a Fight', type: 'TYPE_FIGHT_WIN', action: 'victories', times: 1, payout: 30 },
  { title: 'Do 5 Adventures', type: 'TYPE_JOB_TOP_LOCATION', action: 'adventures', times: 5, payout: 40 },
  { title: 'Spend 20 Energy', type: 'TYPE_REFILL_ENERGY', action: 'energy', times: 20, payout: 50 },
  { title: 'Find an Item on an Adventure', type: 'TYPE_JOB_TOP_LOCATION', action: 'finds', times: 1, payout: 40 },
  { title: 'Use a Boost', type: 'TYPE_BOOST_USE', action: 'boosts', times: 1, payout: 30 },
  { title: 'Earn a Star on an Adventure', type: 'TYPE_LEVEL_UP', action: 'stars', times: 1, payout: 80 },
  { title: 'Win 3 Fights', type: 'TYPE_FIGHT_WIN', action: 'victories', times: 3, payout: 90 },
  { title: 'Help Your Allies Against Bosses', type: 'TYPE_HELP_COOP_BOSS', action: 'help', times: 2, payout: 40 },
  { title: 'Defeat a Boss', type: 'TYPE_BOSS_COOP_KILL', action: 'bosses', times: 1, payout: 80 },
  { title: 'Attack the World Boss', type: 'TYPE_ATTACK_WORLD_BOSS', action: 'worldAttacks', times: 1, payout: 30 },
  { title: 'Defeat a Raid Boss', type: 'TYPE_RAID_BOSS_COLLECT', action: 'raids', times: 1, payout: 100 },
  { title: 'Invite a Player to Your Clan', type: 'TYPE_GENERALS_INVITE', action: 'invites', times: 1, payout: 30 },
  { title: 'Send 2 Gifts', type: 'TYPE_GIFTS_SEND', action: 'gifts', times: 2, payout: 30 },
  { title: 'Send a Boost', type: 'TYPE_BOOST_SEND', action: 'sentBoosts', times: 1, payout: 30 },
  { title: 'Answer 2 Calls for Help', type: 'TYPE_HELP_JOBS', action: 'answers', times: 2, payout: 40 },
  { title: 'Knock Out 2 Players on the Island', type: 'TYPE_BR_KILL', action: 'royaleKills', times: 2, payout: 90 },
  { title: 'Complete a Minigame', type: 'TYPE_MG_COMPLETE', action: 'minigames', times: 1, payout: 100 },
  { title: 'Win a Lottery Prize', type: 'TYPE_LOTTERY_PRIZE', action: 'lotteryPrizes', times: 1, payout: 60 },
];

const CHALLENGES_PER_DAY = 4;
const MIN_PAYOUT = 10;

/** Today's challenges. Those that the player can't do are left out. */
export const challengesFor = createPeriodStore(DAY, (player: Player): Challenge[] => {
  const next = today() % CHALLENGES.length;
  const turn = [...CHALLENGES.slice(next), ...CHALLENGES.slice(0, next)];
  return turn.filter(({ action }) => canDoAction(player, action)).slice(0, CHALLENGES_PER_DAY);
});

/** Returns the experience for the next completion after this many today. */
export const payoutAfter = ({ payout }: Challenge, times: number): number =>
  Math.max(MIN_PAYOUT, payout - times * MIN_PAYOUT);

/** Returns the total experience for this many completions. */
export function earnedBy(challenge: Challenge, times: number): number {
  let earned = 0;
  for (let i = 0; i < times; i++) earned += payoutAfter(challenge, i);
  return earned;
}
