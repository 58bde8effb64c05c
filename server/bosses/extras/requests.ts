import { answers } from '../../answers';
import { sendBoost } from '../../refills/boosts';
import type { World } from '../../world';
import { HOUR, now } from '../../world/clock';
import { payFavorPoints } from '../../world/favor-points';
import type { Player } from '../../world/player';
import { failedResponse } from '../battle-answers';
import { battlesIn, battleWith, ownBattle } from '../battle-store';
import { type Battle, isOpen } from '../battles';
import { bossWith } from '../bosses';
import { callNeighbours } from '../neighbours';
import { imageOf, nextPower, type Power, powerOf } from '../powers';
import { battleRecord } from '../records';

/** Favor points for extending a lost battle by half of its time. */
const EXTENSION_PRICE = 4;

/** Requests to allies, and the extension of a lost battle. */
export const requests = answers({
  'do_get_boss_special_attacks/:owner/:boss': ({ player }) => {
    const next = nextPower(player);
    return { active_special_attack: powerRecord(powerOf(player)), next_special_attack: next && powerRecord(next) };
  },
  'do_boss_request_help/:boss/:target': ({ player }, id) => {
    const boss = bossWith(id);
    const battle = boss && ownBattle(player, boss);
    if (!battle || !isOpen(battle)) return failedResponse({ msg: "You're not in a battle with this boss." });
    if (battle.hasCalledAllies) return failedResponse({ msg: "You've already called your allies." });
    battle.hasCalledAllies = true;
    callNeighbours(battle);
    return { response: { txn: true, msg: 'Your allies came running. Some of them in the right direction.' } };
  },
  'do_boss_request_collect/:boss': ({ world, player }, id) => {
    const fighter = wonBattles(world, player, id)
      .map(({ fighters }) => fighters.get(player))
      .find((each) => !each?.shared);
    if (!fighter) return { txn: false, ...failedResponse({ msg: "You've already shared this reward." }) };
    fighter.shared = true;
    for (const ally of player.allies) sendBoost(player, ally, 'stamina');
    return { txn: true, response: { txn: true, msg: 'Your allies feast with you and get some Stamina.' } };
  },
  'do_extend_boss_new/:boss/:owner/:start': ({ world, player }, ...named) => {
    const battle = battleWith(world, ...named);
    if (!battle || battle !== ownBattle(player, battle.boss) || battle.party || battle.killedAt || isOpen(battle)) {
      return failedResponse({ msg: "This battle can't be extended." });
    }
    const { txn, msg = '' } = payFavorPoints(player, EXTENSION_PRICE);
    if (!txn) return failedResponse({ msg });
    battle.ends = now() + (battle.boss.hours * HOUR) / 2;
    return {
      txn,
      boss: battleRecord(player, battle),
      resp: `${battle.boss.name} is back. Don't let it get away again!`,
    };
  },
});

const powerRecord = (power: Power) => ({
  dataobject: imageOf(power),
  attack_strength: power.attack,
  defense_strength: power.defence,
  threshold: power.allies,
});

/** Returns the battles against this boss whose reward the player has collected. */
const wonBattles = (world: World, player: Player, boss: string): Battle[] =>
  battlesIn(world).filter((battle) => battle.boss.id === Number(boss) && battle.fighters.get(player)?.reward);
