import { OrrinMobile } from '../../application';
import { flagIn, listOf } from '../../views/server-values';
import type { RaidPassData } from '../answers';
import { type BossAction, type BossBattleData, belongsToOther, clockId, hasClock, type Requirement } from '../record';
import { participationOf } from '../symbols';

interface Look {
  /** The button's colour, and the class that its tap is bound to. */
  button: string;
  text: 'battle' | 'start' | 'view' | 'collect' | 'locked' | 'expired';
  size?: 'large' | 'low';
  /** Colour of the clock. Without it there is none. */
  clock?: 'blood' | 'gold';
}

const ACTION_LOOKS: Record<BossAction, Look> = {
  attack: { button: 'ember bb_view_boss', text: 'battle', size: 'large', clock: 'blood' },
  timeout: { button: 'frost bb_view_boss', text: 'view', size: 'large', clock: 'blood' },
  start: { button: 'gold bb_start_boss', text: 'start', clock: 'gold' },
  collect: { button: 'moss bb_view_boss', text: 'collect' },
  failed: { button: 'frost bb_view_boss', text: 'view' },
  locked: { button: 'frost bb_view_boss', text: 'view' },
  disabled: { button: 'grey-button', text: 'locked', size: 'low' },
  world: { button: 'grey-button', text: 'locked', size: 'low' },
};
const EXPIRED: Look = { button: 'disabled', text: 'expired', size: 'low' };

/** The server sends this instead of requirements while another fight is running. */
const OTHER_FIGHT_RUNNING = 'Boss Locked';

/** Returns the variables of a boss's row. `levelRequired` is set if the player's level is too low for all bosses. */
export function entryOf(boss: BossBattleData, raid_pass?: RaidPassData, levelRequired?: Requirement) {
  const { type, raid_object: party } = boss;
  const action = levelRequired ? 'disabled' : (boss.action ?? 'disabled');
  const isRaid = type === 'raid';
  const isAllysBoss = !isRaid && type !== 'world' && belongsToOther(boss);
  const look =
    isAllysBoss && action === 'disabled' && !levelRequired ? EXPIRED : (ACTION_LOOKS[action] ?? ACTION_LOOKS.disabled);

  const missing = [...listOf(boss.locked || []), ...(levelRequired ? [levelRequired] : [])];
  // The strength of a dead raid boss doesn't matter any more.
  const hasStrength = !missing.length && !(party && action === 'collect');
  const isAlive = flagIn(boss.unlocked) && !levelRequired && !(isRaid && action === 'collect');
  return {
    ...boss,
    ...look,
    isRaid,
    picture: isAlive ? boss.src_lg : (boss.dsrc_lg ?? boss.src_lg),
    owner: party?.owner_alias ?? boss.owner,
    att: hasStrength && OrrinMobile.formatNumber(boss.att),
    def: hasStrength && !party && OrrinMobile.formatNumber(boss.def),
    clock: hasClock(boss) && look.clock,
    clock_id: clockId(boss),
    hasTrophies: !missing.length && !party && boss.rate !== undefined,
    life: look.size === 'large' && boss.health,
    goal: boss.reward_chance && `${participationOf(boss.min_actions_percent_progress).percent}`,
    requirements: type === 'world' || look === EXPIRED ? [] : missing.filter((entry) => entry !== OTHER_FIGHT_RUNNING),
    isWaiting: missing[0] === OTHER_FIGHT_RUNNING && look !== EXPIRED,
    isSingle: type === 'single',
    isCollect: action === 'collect',
    isDead: action === 'collect' || action === 'locked',
    pass: isRaid && !party && raid_pass && passVars(raid_pass),
  };
}

const passVars = ({ can_use_pass, can_buy_pass, raid_pass_cost }: RaidPassData) => ({
  use: can_use_pass,
  buy: !flagIn(can_use_pass) && flagIn(can_buy_pass),
  isFree: Number(raid_pass_cost) === 0,
});
