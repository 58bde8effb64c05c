import { type ActionCounts, canDoAction } from '../world/actions';
import { createPeriodStore, DAY, today } from '../world/clock';
import type { Player } from '../world/player';

export interface Challenge {
  title: string;
  /** The client's name for where it is done. */
  type: string;
  deed: keyof ActionCounts;
  times: number;
  /** Experience for the first time. Each further one of the day brings less. */
  payout: number;
}

/** In the order in which the days bring them, again and again. */
export const CHALLENGES: Challenge[] = [
  { title: 'Win an Argument', type: 'TYPE_FIGHT_WIN', deed: 'victories', times: 1, payout: 30 },
  { title: 'Be Somewhere Else All Day', type: 'TYPE_JOB_TOP_LOCATION', deed: 'adventures', times: 5, payout: 40 },
  { title: 'Sweat in the Snow', type: 'TYPE_REFILL_ENERGY', deed: 'energy', times: 20, payout: 50 },
  { title: 'Bring Something Home', type: 'TYPE_JOB_TOP_LOCATION', deed: 'finds', times: 1, payout: 40 },
  { title: 'Drink What an Ally Sent', type: 'TYPE_BOOST_USE', deed: 'boosts', times: 1, payout: 30 },
  { title: 'Get a Name for It', type: 'TYPE_LEVEL_UP', deed: 'stars', times: 1, payout: 80 },
  { title: 'Settle Three Old Scores', type: 'TYPE_FIGHT_WIN', deed: 'victories', times: 3, payout: 90 },
  { title: "Hold Somebody Else's Shield", type: 'TYPE_HELP_COOP_BOSS', deed: 'help', times: 2, payout: 40 },
  { title: 'Come Home with a Tooth', type: 'TYPE_BOSS_COOP_KILL', deed: 'bosses', times: 1, payout: 80 },
  { title: 'Throw Something at Winter', type: 'TYPE_ATTACK_WORLD_BOSS', deed: 'worldAttacks', times: 1, payout: 30 },
  { title: 'Be There When It Falls', type: 'TYPE_RAID_BOSS_COLLECT', deed: 'raids', times: 1, payout: 100 },
  { title: 'Ask Somebody In', type: 'TYPE_GENERALS_INVITE', deed: 'invites', times: 1, payout: 30 },
  { title: 'Give Away What You Never Liked', type: 'TYPE_GIFTS_SEND', deed: 'gifts', times: 2, payout: 30 },
  { title: 'Pass the Horn Around', type: 'TYPE_BOOST_SEND', deed: 'sentBoosts', times: 1, payout: 30 },
  { title: 'Come When Somebody Calls', type: 'TYPE_HELP_JOBS', deed: 'answers', times: 2, payout: 40 },
  { title: 'Outlive Somebody on an Island', type: 'TYPE_BR_KILL', deed: 'royaleKills', times: 2, payout: 90 },
  { title: 'Leave No Door Closed', type: 'TYPE_MG_COMPLETE', deed: 'minigames', times: 1, payout: 100 },
  { title: 'Be Right Twice', type: 'TYPE_LOTTERY_PRIZE', deed: 'lotteryPrizes', times: 1, payout: 60 },
];

const A_DAY = 4;
const LEAST = 10;

/** Today's, out of those that the player can do. */
export const challengesFor = createPeriodStore(DAY, (player: Player): Challenge[] => {
  const next = today() % CHALLENGES.length;
  const turn = [...CHALLENGES.slice(next), ...CHALLENGES.slice(0, next)];
  return turn.filter(({ deed }) => canDoAction(player, deed)).slice(0, A_DAY);
});

/** After it has been completed so many times today. */
export const payoutAfter = ({ payout }: Challenge, times: number): number => Math.max(LEAST, payout - times * LEAST);

/** What so many completions have brought. */
export function earnedBy(challenge: Challenge, times: number): number {
  let earned = 0;
  for (let i = 0; i < times; i++) earned += payoutAfter(challenge, i);
  return earned;
}
