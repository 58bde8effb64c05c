// A battle, from its beginning to its reward.
import type { BossActionAnswer, BossCollectAnswer, BossDrop, BossLoadAnswer } from '../../src/game/bosses/answers';
import { answers } from '../answers';
import { PLACES } from '../quests/places';
import type { World } from '../world';
import { type ItemId, itemRecord } from '../world/items';
import type { Player } from '../world/player';
import { awaitsReward, type Battle, isOpen } from './battles';
import { LOCAL } from './bosses';
import { battlesIn, battleWith, begin, ownBattle } from './field';
import { raidEvents } from './raid-events';
import { battleRecord } from './records';
import { type AttackKind, attack, collect, isRefusal, type Refusal } from './rules';

export const battle = answers({
  'do_start_boss_new/:boss/:owner': ({ world, player }, boss) => start(world, player, Number(boss)),
  'do_load_boss_new/:boss/:owner/:start': ({ world, player }, ...named) => open(player, battleWith(world, ...named)),

  'do_attack_boss_new/:boss/:owner/:start/:stamina': ({ world, player }, boss, owner, since, stamina) =>
    strike(player, battleWith(world, boss, owner, since), Number(stamina), 'normal'),
  'do_power_attack_boss_new/:boss/:owner/:start/:stamina': ({ world, player }, boss, owner, since, stamina) =>
    strike(player, battleWith(world, boss, owner, since), Number(stamina), 'power'),

  'do_collect_boss_new/:boss/:owner': ({ world, player }, boss, owner) => {
    const named = battlesIn(world).filter(
      (battle) => battle.boss.id === Number(boss) && (battle.owner?.id ?? 0) === Number(owner),
    );
    return reward(player, named.find((battle) => awaitsReward(battle, player)) ?? named.at(-1));
  },
});

const UNKNOWN = 'Nobody knows that battle.';

/** For a link the reason stands there once more, or the player would only land at home. */
const closed = (msg: string): BossLoadAnswer => ({ generic_error: true, response: { txn: false, msg } });

export function open(player: Player, battle?: Battle): BossLoadAnswer {
  if (!battle) return closed(UNKNOWN);
  const isRaid = battle.boss.kind === 'raid';
  return {
    boss: battleRecord(player, battle),
    response: { txn: true, ...(isRaid && raidEvents.header(player, battle)) },
  };
}

function start(world: World, player: Player, id: number): BossLoadAnswer {
  const index = LOCAL.findIndex((boss) => boss.id === id);
  const [boss, place] = [LOCAL[index], PLACES[index]];
  if (!boss || !place) return closed(UNKNOWN);
  if (player.level < place.level) return closed(`${place.name} is closed to you, and so is what lives there.`);
  const running = ownBattle(player, boss);
  // Who has tapped twice is in it already.
  if (running && !isOpen(running)) return closed(`${boss.name} has not come back yet.`);
  return open(player, running ?? begin(world, boss, player));
}

function strike(player: Player, battle: Battle | undefined, stamina: number, kind: AttackKind): BossActionAnswer {
  if (!battle) return refusal({ msg: UNKNOWN });
  const result = attack(player, battle, stamina, kind);
  const boss = battleRecord(player, battle);
  if (isRefusal(result)) return { boss, ...refusal(result) };
  const { found, ...gains } = result;
  const num = [...battle.fighters.keys()].indexOf(player) + 1;
  const isFirst = battle.fighters.get(player)?.attacks === 1;
  const goesOn = isOpen(battle) && { cont: true };
  return { boss, num: isFirst ? num : 0, response: { txn: true, ...gains, inv_out: drops(found), num, ...goesOn } };
}

const refusal = (reason: Refusal) => ({ response: { txn: false, ...reason } });

function reward(player: Player, battle?: Battle): BossCollectAnswer {
  if (!battle) return refusal({ msg: UNKNOWN });
  const result = collect(player, battle);
  const boss = battleRecord(player, battle);
  if (isRefusal(result)) return { boss, ...refusal(result) };
  const { cash, xp, found } = result;
  const msg = `${battle.boss.name} is dead, and everybody knows who did it.`;
  return {
    boss,
    response: {
      txn: true,
      msg,
      cash: `${cash.toLocaleString('en')} coins`,
      xp: `+${xp.toLocaleString('en')} XP`,
      inv_out: drops(found),
    },
  };
}

const drops = (item?: ItemId): BossDrop[] | undefined => item && [{ ...itemRecord(item), qty: 1 }];
