// What the client is told of a battle.

import type { BossActionAnswer, BossCollectAnswer, BossDrop, BossLoadAnswer } from '../../src/game/bosses/answers';
import type { PlayerRequest } from '../answers';
import { armRecord, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { isRefusal, type Refusal, strangerTo } from './access';
import { type Battle, isOpen } from './battles';
import { battleWith, lastSeen } from './field';
import { raidEvents } from './raid-events';
import { battleRecord } from './records';
import { collect } from './rewards';
import type { Action, Outcome } from './rules';

const UNKNOWN = 'Nobody knows that battle.';

/** For a link the reason stands there once more, or the player would only land at home. */
export const closed = (msg = UNKNOWN): BossLoadAnswer => ({ generic_error: true, response: refusal(msg) });

/** Everybody may look at a battle, but not into a raid. */
export function opened(player: Player, battle?: Battle, raid_invite?: string): BossLoadAnswer {
  if (!battle) return closed();
  const reason = battle.party && strangerTo(battle, player, raid_invite);
  if (reason) return closed(reason.msg);
  lastSeen(player).battle = battle;
  const header = battle.party && raidEvents.header(player, battle);
  return { boss: battleRecord(player, battle), raid_invite, response: { txn: true, ...header } };
}

/** An attack, a heal, or both. The path names the battle, and then how much the player gives. */
export const acted =
  (act: Action) =>
  (
    { world, player, text }: PlayerRequest,
    id: string,
    owner: string,
    start: string,
    amount: string,
  ): BossActionAnswer => {
    const battle = battleWith(world, id, owner, start);
    if (!battle) return refused({ msg: UNKNOWN });
    const result = act(player, battle, Number(amount), text('invite'));
    const boss = battleRecord(player, battle);
    return isRefusal(result) ? { boss, ...refused(result) } : { boss, ...told(player, battle, result) };
  };

export const refused = (reason: Refusal): { response: { txn: false } & Refusal } => ({
  response: { txn: false, ...reason },
});

function told(player: Player, battle: Battle, { found, ...outcome }: Outcome): BossActionAnswer {
  const place = [...battle.fighters.keys()].indexOf(player) + 1;
  const isFirst = battle.fighters.get(player)?.actions === 1;
  return {
    num: isFirst ? place : 0,
    response: {
      txn: true,
      ...outcome,
      att_heal_combo: outcome.stam && outcome.energy ? true : undefined,
      inv_out: drops(found),
      num: place,
      // Its presence alone says that the battle goes on.
      ...(isOpen(battle) && { cont: true }),
      ...(battle.party && raidEvents.result(player, battle)),
    },
  };
}

export function rewarded(player: Player, battle?: Battle): BossCollectAnswer {
  if (!battle) return refused({ msg: UNKNOWN });
  const result = collect(player, battle);
  const boss = battleRecord(player, battle);
  if (isRefusal(result)) return { boss, ...refused(result) };
  const { found, ...gain } = result;
  const msg = `${battle.boss.name} is dead, and everybody knows who did it.`;
  return { boss, response: { txn: true, msg, ...gain, inv_out: drops(found) } };
}

const drops = (item?: ItemId): BossDrop[] | undefined => item && [{ ...armRecord(item), qty: 1 }];
