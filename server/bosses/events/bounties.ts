// Three bounties a week: for attacks, heals and kills in raids.
import type { RaidBounty, RaidBountyData } from '../../../src/game/bosses/raids/bounties/answers';
import { answers } from '../../answers';
import { createPeriodStore, WEEK } from '../../world/clock';
import { armRecord, type ItemId } from '../../world/items';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { addRaidEvent } from '../raid-events';
import { raidStatsOf } from './stats';

type Kind = RaidBounty['type'];

const BOUNTIES: Record<Kind, { titles: [string, string, string]; goals: [number, number, number]; unit: string }> = {
  attack: { titles: ['Warm Hands', 'Sore Hands', 'No Hands'], goals: [5, 20, 60], unit: 'attacks' },
  heal: { titles: ['Bandages', 'More Bandages', 'All Bandages'], goals: [3, 10, 30], unit: 'heals' },
  kill: { titles: ['One Less', 'A Few Less', 'Hardly Any Left'], goals: [1, 3, 6], unit: 'raid bosses killed' },
};
const TIERS = ['bronze', 'silver', 'gold'] as const;
/** Rewards for the three levels of each bounty. */
const REWARDS: { item: ItemId; points: number }[] = [
  { item: 'knife', points: 1 },
  { item: 'tooth', points: 2 },
  { item: 'scale', points: 4 },
];

/** Number of levels collected this week, by kind of bounty. */
const levelsOf = createPeriodStore(WEEK, (_player: Player): Record<Kind, number> => ({ attack: 0, heal: 0, kill: 0 }));

function bountyOf(player: Player, type: Kind): RaidBounty {
  const { titles, goals, unit } = BOUNTIES[type];
  const level = levelsOf(player)[type];
  const step = Math.min(level, TIERS.length - 1);
  const goal = goals[step] as number;
  const done = Math.min(goal, raidStatsOf(player).thisWeek[type]);
  const isOver = level === TIERS.length;
  return {
    type,
    tier_name: TIERS[step] ?? 'gold',
    title: titles[step] ?? '',
    desc: isOver ? 'All levels done' : `${done} of ${goal} ${unit}`,
    complete_desc: '',
    progress_percent: Math.floor((100 * done) / goal),
    level_1_complete: level > 0,
    level_2_complete: level > 1,
    level_3_complete: isOver,
    can_collect: !isOver && done === goal,
  };
}

function bountiesOf(player: Player): RaidBountyData {
  const types = (Object.keys(BOUNTIES) as Kind[]).map((type) => bountyOf(player, type));
  return { has_bounty_collect: types.some(({ can_collect }) => can_collect), types };
}

const marks = (player: Player) => ({ raid_bounty: { types: bountiesOf(player).types } });
addRaidEvent({ list: (player) => ({ raid_bounty: bountiesOf(player) }), header: marks, result: marks });

export const raidBounties = answers({
  'raid_bounty_collect/:type': ({ player }, type) => {
    const bounty = bountiesOf(player).types.find((each) => each.type === type);
    const pay = bounty && REWARDS[levelsOf(player)[bounty.type]];
    if (!bounty?.can_collect || !pay) return { result: refusal("You can't collect this bounty yet.") };
    levelsOf(player)[bounty.type] += 1;
    player.gainItem(pay.item);
    player.skillPoints += pay.points;
    const { src: image, name, att: attack, def: defense } = armRecord(pay.item);
    const msg = `${bounty.title}: you get this item and ${pay.points} skill ${pay.points === 1 ? 'point' : 'points'}.`;
    const result = { txn: true, msg, tier: bounty.tier_name, reward_data: { image, name, attack, defense } };
    return { result, raid_bounty: bountiesOf(player) };
  },
});
