import { itemTile } from '../../../shell';
import { flagIn, listOf, type Numeric } from '../../../views/server-values';
import { participationOf, rewardAmounts } from '../../symbols';
import type { BossAchievement, BossReward, BossRewards, FavorReward } from '../answers';

interface Group {
  title?: string;
  desc?: string;
  fp?: FavorReward;
  sp?: Numeric;
  items?: BossReward[];
  achievements?: BossAchievement[];
}

/** Returns all groups of rewards. Groups without a title aren't part of this battle. */
const groupsOf = (answer: BossRewards): Group[] => [
  {
    title: answer.rwrds_txt,
    desc: answer.rwrds_min_desc,
    fp: answer.rwrds_fp,
    sp: answer.rwrds_sp,
    items: answer.rwds_invt,
  },
  {
    title: answer.owner_kill_rwrd_txt,
    desc: answer.owner_kill_rwrd_desc,
    items: answer.owner_kill_rwrd_invt,
  },
  {
    title: answer.helper_kill_rwrd_txt,
    desc: answer.helper_kill_rwrd_desc,
    items: answer.helper_kill_rwrd_invt,
  },
  {
    title: answer.min_dmg_kill_rwrd_txt,
    desc: answer.min_dmg_kill_rwrd_desc,
    items: answer.min_dmg_kill_invt,
  },
  {
    title: answer.min_lvl_kill_rwrd_txt,
    desc: answer.min_lvl_kill_rwrd_desc,
    items: listOf(answer.min_lvl_invt).flatMap(({ valid, item }) => (flagIn(valid) ? item : [])),
  },
  {
    title: answer.random_drop_txt,
    desc: flagIn(answer.is_raid) ? '' : answer.random_drop_desc,
    fp: answer.random_drop_fp,
    sp: answer.random_drop_sp,
    items: answer.random_drop_invt,
  },
  {
    title: flagIn(answer.is_raid) ? answer.random_drop_txt_common : '',
    items: answer.random_drop_invt_common,
  },
  { title: answer.challenge_rwd_txt, achievements: answer.achv_list },
  { title: answer.challenge_help_rwrd_txt, achievements: answer.help_achv_list },
];

export const rewardGroups = (answer: BossRewards): object[] =>
  groupsOf(answer)
    .filter(({ title }) => title)
    .map(({ title, desc, fp, sp, items, achievements }) => ({
      title,
      desc,
      gains: rewardAmounts({ fp: fp?.value, sp }),
      items: listOf(items).map(({ path, attack, defense }) => itemTile({ src: path, att: attack, def: defense })),
      achievements: listOf(achievements).map((achievement) => ({ ...achievement, gains: rewardAmounts(achievement) })),
    }));

/** Returns the player's progress towards a reward. */
export function participation({ reward_chance, min_actions_percent_progress }: BossRewards): object | undefined {
  if (!reward_chance) return undefined;
  const { percent, isFull } = participationOf(min_actions_percent_progress);
  return { percent, colour: isFull ? 'moss' : 'frost' };
}
