// Bosses and battles as the client draws them.
import type { BossBattleData, Contribution, Participant, Requirement } from '../../src/game/bosses/record';
import { DAY, HOUR, MINUTE, now } from '../world/clock';
import { armRecord } from '../world/items';
import type { Player } from '../world/player';
import { type Battle, canCollect, hostId, isOpen } from './battles';
import { attackOf, type Boss, defenceOf, pictureOf } from './bosses';
import { sharingPart } from './extras/sharing';
import { imageOf, powerOf } from './powers';
import { raidPart } from './raids/records';
import { KILLS_PER_EPIC, killsOf, rewardProgress } from './rewards';
import { lastChoices, STAMINA, secondsToNextAttack } from './rules';

/** Formats seconds as "1:05", "1:00:00" or "1:01:01:01". */
export function clock(seconds: number): string {
  const [d, h, m] = [Math.floor(seconds / DAY), Math.floor(seconds / HOUR) % 24, Math.floor(seconds / MINUTE) % 60];
  const parts = d ? [d, h, m] : h ? [h, m] : [m];
  return [...parts, seconds % 60].map((part, index) => (index ? `${part}`.padStart(2, '0') : part)).join(':');
}

const healthRecord = ({ health: max }: Boss, hp = max): BossBattleData['health'] => ({
  hp: hp.toLocaleString('en'),
  max: max.toLocaleString('en'),
  rate: Math.ceil((100 * hp) / max),
});

/** Returns the record of a boss that the player hasn't started to fight. */
export function bossRecord(player: Player, boss: Boss, locked: Requirement[] = []): BossBattleData {
  const { id, kind, name, level } = boss;
  const last = lastChoices(player);
  return {
    id,
    u_id: player.id,
    s_ts: 0,
    type: kind,
    action: locked.length ? 'disabled' : 'start',
    is_owner: true,
    name,
    lvl: `Level ${level}`,
    src: pictureOf(boss),
    src_lg: pictureOf(boss),
    dsrc_lg: pictureOf(boss, true),
    att: attackOf(boss),
    def: defenceOf(boss),
    unlocked: !locked.length,
    locked,
    health: healthRecord(boss),
    timer: { time: 0 },
    ts: clock(boss.hours * HOUR),
    rate: killsOf(player, boss) % KILLS_PER_EPIC,
    rate_limit: KILLS_PER_EPIC,
    stamina: {
      normal: STAMINA.normal.most,
      // Never offer more stamina than the player can have.
      power: Math.max(STAMINA.power.least, Math.min(STAMINA.power.most, mostStamina(player))),
      last_normal: last.kind === 'normal' && last.stamina,
      last_power: last.kind === 'power' && last.stamina,
    },
    power: imageOf(powerOf(player)),
    // Players without the stamina for a power attack can still choose the normal one.
    attack_heal_combo_layout: false,
  };
}

export function battleRecord(player: Player, battle: Battle): BossBattleData {
  const { boss, owner, guild, since, ends, health, killedAt, fighters, isPublic, party } = battle;
  const action = actionFor(player, battle);
  const isOwner = owner === player;
  const rest = secondsToNextAttack(battle, player);
  // Seconds until the boss escapes or, once it is dead, until it returns. Dead raid bosses have no countdown.
  const left = party && killedAt ? 0 : Math.max(0, ends - now());
  const part = rewardProgress(player, battle);
  return {
    ...bossRecord(player, boss),
    u_id: hostId(battle),
    is_faction_raid_boss: guild !== undefined,
    s_ts: since,
    action,
    is_owner: isOwner,
    owner: isOwner || party ? undefined : owner?.name,
    unlocked: !killedAt,
    health: healthRecord(boss, health),
    timer: { time: left, next_time: rest },
    ts: clock(left),
    next_ts: clock(rest),
    ttd: killedAt ? clock(killedAt - since) : undefined,
    pub: isPublic,
    contrib: contribution(player, battle),
    l_board: leaders(battle),
    l_board_imgs: picturesOf(fighters.keys()),
    ...(boss.kind === 'coop' && !isOwner && { hlp_req: { percent: part, complete: part === 100 } }),
    ...(isOwner && sharingPart(battle)),
    ...(party && raidPart(player, battle, party)),
  };
}

function actionFor(player: Player, battle: Battle): BossBattleData['action'] {
  if (canCollect(battle, player)) return 'collect';
  if (battle.killedAt) return 'locked';
  if (!isOpen(battle)) return battle.owner === player || battle.boss.kind !== 'coop' ? 'failed' : 'disabled';
  return secondsToNextAttack(battle, player) ? 'timeout' : 'attack';
}

function contribution(player: Player, { boss, fighters }: Battle): Contribution {
  const { damage = 0, coins, xp, reward } = fighters.get(player) ?? {};
  const { found } = reward ?? {};
  return {
    dmg: damage,
    cash: reward?.cash ?? coins,
    xp: reward?.xp ?? xp,
    ...(found && { inv: [armRecord(found)], is_epic: found === boss.epic }),
  };
}

/** Returns the URLs of players' pictures by their ids. */
export const picturesOf = (players: Iterable<Player>): Record<string, string> =>
  Object.fromEntries([...players].map(({ id, picture }) => [id, picture]));

const leaders = ({ fighters }: Battle): Participant[] =>
  [...fighters]
    .filter(([, { actions }]) => actions)
    .sort(([, one], [, other]) => other.damage - one.damage)
    .map(([{ id, name }, { damage, actions, healed }]) => ({
      u_id: id,
      name,
      dam: damage,
      num_att: actions,
      heal: healed,
    }));

/** Gifts can raise the stamina above its usual maximum. */
const mostStamina = ({ stamina }: Player): number => Math.max(stamina.max, stamina.value());
