import { answers } from '../../answers';
import type { World } from '../../world';
import type { Player } from '../../world/player';
import { reasonNotToFight } from '../access';
import { actionHandler, battleOpened, battleUnavailable, rewardCollected } from '../battle-answers';
import { battlesIn } from '../battle-store';
import { type Battle, isOpen, joinBattle } from '../battles';
import { pictureOf, raidOfWeek } from '../bosses';
import { bossList } from '../lists';
import { attackAndHeal, heal, lastChoices } from '../rules';
import './adventures';
import { eachKey, keyRecord, missingKeys, oldKeys, tradeOldKeys } from './keys';
import { buyPass } from './pass';
import { startRaid } from './start';

const battles = answers({
  'do_start_raid_pass/:boss/:owner': ({ world, player }, boss) =>
    startRaid(world, player, boss, 'pass') ?? battleUnavailable(),
  'do_load_raid/:raid': ({ world, player, text }, id) => enter(player, raidWith(world, id), text('invite')),
  'do_view_collect_raid/:boss/:owner/:start/:raid': ({ world, player }, _boss, _owner, _start, id) =>
    battleOpened(player, raidWith(world, id)),

  'do_raid_heal/:boss/:owner/:start/:energy': actionHandler(heal),
  'do_boss_attack_heal_combo/:boss/:owner/:start/:stamina': actionHandler(attackAndHeal),
  'toggle_raid_attack_heal_combo_layout/:boss': ({ player }) => {
    lastChoices(player).hasOneButton = !lastChoices(player).hasOneButton;
    return {};
  },

  'do_collect_raid/:boss/:owner/:start/:raid': ({ world, player }, _boss, _owner, _start, id) =>
    rewardCollected(player, raidWith(world, id)),
});

const keys = answers({
  'get_raid_boss_key_progress/': ({ player }) => {
    const boss = raidOfWeek();
    const own_all = !missingKeys(player).length;
    return { name: boss.name, image: pictureOf(boss), own_all, ...eachKey((key) => keyRecord(player, key)) };
  },
  'turn_in_raid_keys/': ({ player }) =>
    oldKeys(player).num ? { raid: { xp: tradeOldKeys(player) } } : { msg: 'You have no old keys left.' },
  buy_raid_pass: ({ world, player }) => {
    const response = buyPass(player);
    return response.txn ? bossList(player, world, 'raid') : { response };
  },
});

export const raids = [battles, keys].flat();

const raidWith = (world: World, id: string): Battle | undefined =>
  battlesIn(world).find((battle) => battle.party && battle.id === Number(id));

/** Opens a raid from an invite, which also adds the player to the party. */
function enter(player: Player, raid: Battle | undefined, invite: string) {
  if (!raid) return battleUnavailable();
  const refusal = raid.fighters.has(player) ? undefined : reasonNotToFight(raid, player, invite);
  if (refusal) return battleUnavailable(refusal.msg);
  if (isOpen(raid)) joinBattle(raid, player);
  return battleOpened(player, raid, invite || undefined);
}
