// Answers to requests about a battle.

import type { BossActionAnswer, BossCollectAnswer, BossDrop, BossLoadAnswer } from '../../src/game/bosses/answers';
import type { PlayerRequest } from '../answers';
import { armRecord, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { isRefusal, type Refusal, reasonNotToJoin } from './access';
import { battleWith, lastOpened } from './battle-store';
import { type Battle, isOpen } from './battles';
import { raidEvents } from './raid-events';
import { battleRecord } from './records';
import { collect } from './rewards';
import type { Action, Outcome } from './rules';

const UNKNOWN_BATTLE = "This battle doesn't exist any more.";

/** Returns the answer for a battle that can't be opened. Without `generic_error`, a link would lead to the home screen. */
export const battleUnavailable = (msg = UNKNOWN_BATTLE): BossLoadAnswer => ({
  generic_error: true,
  response: refusal(msg),
});

/** Returns the answer that opens a battle. Only raids need an invite to be seen. */
export function battleOpened(player: Player, battle?: Battle, raid_invite?: string): BossLoadAnswer {
  if (!battle) return battleUnavailable();
  const reason = battle.party && reasonNotToJoin(battle, player, raid_invite);
  if (reason) return battleUnavailable(reason.msg);
  lastOpened(player).battle = battle;
  const header = battle.party && raidEvents.header(player, battle);
  return { boss: battleRecord(player, battle), raid_invite, response: { txn: true, ...header } };
}

/** Makes a handler for an attack or heal. Its path holds the battle and the chosen amount. */
export const actionHandler =
  (act: Action) =>
  (
    { world, player, text }: PlayerRequest,
    id: string,
    owner: string,
    start: string,
    amount: string,
  ): BossActionAnswer => {
    const battle = battleWith(world, id, owner, start);
    if (!battle) return failedResponse({ msg: UNKNOWN_BATTLE });
    const result = act(player, battle, Number(amount), text('invite'));
    const boss = battleRecord(player, battle);
    return isRefusal(result)
      ? { boss, ...failedResponse(result) }
      : { boss, ...actionResponse(player, battle, result) };
  };

export const failedResponse = (reason: Refusal): { response: { txn: false } & Refusal } => ({
  response: { txn: false, ...reason },
});

function actionResponse(player: Player, battle: Battle, { found, ...outcome }: Outcome): BossActionAnswer {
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
      // Its presence tells the client that the battle goes on. The value is ignored.
      ...(isOpen(battle) && { cont: true }),
      ...(battle.party && raidEvents.result(player, battle)),
    },
  };
}

export function rewardCollected(player: Player, battle?: Battle): BossCollectAnswer {
  if (!battle) return failedResponse({ msg: UNKNOWN_BATTLE });
  const result = collect(player, battle);
  const boss = battleRecord(player, battle);
  if (isRefusal(result)) return { boss, ...failedResponse(result) };
  const { found, ...gain } = result;
  const msg = `${battle.boss.name} is dead, and everybody knows who did it.`;
  return { boss, response: { txn: true, msg, ...gain, inv_out: drops(found) } };
}

const drops = (item?: ItemId): BossDrop[] | undefined => item && [{ ...armRecord(item), qty: 1 }];
