// Details of a battle: what each player has done and earned, and the possible rewards.
import type { BossInfo, BossReward, BossRewards, BossSummaryAndInfo } from '../../../src/game/bosses/overlays/answers';
import { answers } from '../../answers';
import { age } from '../../world/clock';
import { armRecord, type ItemId } from '../../world/items';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { reasonNotToJoin } from '../access';
import { battleWith, openedBattle } from '../battle-store';
import type { Battle } from '../battles';
import { type Boss, weaknessBonus } from '../bosses';
import { raidPart } from '../raids/records';
import { picturesOf } from '../records';
import { KILLS_PER_EPIC, rewardProgress } from '../rewards';

/** These paths name the owner before the boss. */
export const bossInfo = answers({
  'do_get_boss_summary_and_info/:owner/:boss/:start': ({ world, player }, owner, boss, start) => {
    const battle = visibleBattle(player, battleWith(world, boss, owner, start));
    return battle ? { boss_summary: summary(battle), boss_info: info(player, battle) } : {};
  },
  'do_get_boss_info/:owner/:boss/:start': ({ world, player }, owner, boss, start) => {
    const battle = visibleBattle(player, battleWith(world, boss, owner, start));
    return battle ? info(player, battle) : {};
  },
  'do_get_boss_rewards/:owner/:boss': ({ world, player }, owner, boss) => {
    const battle = visibleBattle(player, openedBattle(player, world, boss, owner));
    return battle ? rewards(player, battle) : refusal("This battle doesn't exist any more.");
  },
});

const visibleBattle = (player: Player, battle?: Battle): Battle | undefined =>
  battle?.party && reasonNotToJoin(battle, player) ? undefined : battle;

const summary = ({ fighters }: Battle): BossSummaryAndInfo['boss_summary'] => ({
  txn: true,
  entries: [...fighters]
    .filter(([, { actions }]) => actions)
    .sort(([, one], [, other]) => other.last - one.last)
    .map(([{ id, name }, { damage, taken, xp, coins, last }]) => ({
      u_id: id,
      alias: name,
      dmg: damage,
      taken,
      xp,
      cash: coins,
      ts: age(last),
    })),
  imgs: picturesOf(fighters.keys()),
  user_ids: [...fighters.keys()].map(({ id }) => id),
});

function info(player: Player, { boss, party, fighters }: Battle): BossInfo {
  const { damage, taken, actions, xp, coins, last } = fighters.get(player) ?? {};
  return {
    is_raid: Boolean(party),
    contrib: { dmg: damage ?? 0, taken, atk_count: actions, xp, cash: coins, ts: last ? age(last) : 'Never' },
    weak: { desc: `${boss.name} fears this weapon:`, items: [weakness(boss)] },
  };
}

function weakness(boss: Boss) {
  const { name, src, att, def } = armRecord(boss.weakness);
  return { name, path: src, atk: att, atk_buff: weaknessBonus(boss), def, def_buff: 0 };
}

function rewards(player: Player, battle: Battle): BossRewards {
  const { boss, owner, party } = battle;
  const [common, epic] = [rewardRecord(boss.common), rewardRecord(boss.epic)];
  if (party) {
    const { reward_chance, min_actions_percent_progress } = raidPart(player, battle, party);
    return {
      txn: true,
      is_raid: true,
      ...{ reward_chance, min_actions_percent_progress },
      random_drop_txt: 'Superior Rewards',
      random_drop_invt: [epic],
      random_drop_txt_common: 'Common Rewards',
      random_drop_invt_common: [common],
    };
  }
  const desc = `One in ${KILLS_PER_EPIC} kills earns the better item.`;
  if (!owner)
    return { txn: true, rwrds_txt: 'For Everyone Who Hit It', rwrds_min_desc: desc, rwds_invt: [common, epic] };
  const percent = rewardProgress(player, battle);
  return {
    txn: true,
    owner_kill_rwrd_txt: "Owner's Kill Reward",
    owner_kill_rwrd_desc: desc,
    owner_kill_rwrd_invt: [common, epic],
    helper_kill_rwrd_txt: "Helper's Kill Reward",
    helper_kill_rwrd_desc: 'The same rewards, for helpers who do enough damage.',
    helper_kill_rwrd_invt: [common, epic],
    hlp_req: owner === player ? undefined : { percent, complete: percent === 100 },
  };
}

function rewardRecord(id: ItemId): BossReward {
  const { src: path, att: attack, def: defense } = armRecord(id);
  return { path, attack, defense };
}
