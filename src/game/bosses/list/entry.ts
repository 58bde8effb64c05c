import { OrrinMobile } from '../../application';
import { flagIn, listOf } from '../../views/server-values';
import type { RaidPassData } from '../answers';
import { participationIn } from '../marks';
import { type BossAction, type BossBattleData, clockId, hasClock, isOthers, type Requirement } from '../record';

interface Look {
  /** The button's colour, and the class that it is tapped by. */
  button: string;
  text: 'battle' | 'start' | 'view' | 'collect' | 'locked' | 'expired';
  size?: 'large' | 'low';
  /** The clock's colour, while there is time to lose. */
  clock?: 'blood' | 'gold';
}

const LOOKS: Record<BossAction, Look> = {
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

/** Stands in place of the requirements while another fight goes on. */
const WAITS = 'Boss Locked';

/** How a boss stands in a list. `closed` is why none is open to the player yet. */
export function entryOf(boss: BossBattleData, raid_pass?: RaidPassData, closed?: Requirement) {
  const { type, raid_object: party } = boss;
  const action = closed ? 'disabled' : (boss.action ?? 'disabled');
  const isRaid = type === 'raid';
  const isFriends = !isRaid && type !== 'world' && isOthers(boss);
  const look = isFriends && action === 'disabled' && !closed ? EXPIRED : (LOOKS[action] ?? LOOKS.disabled);

  const missing = [...listOf(boss.locked || []), ...(closed ? [closed] : [])];
  // Nobody minds how hard a dead raid boss bites.
  const isTold = !missing.length && !(party && action === 'collect');
  const isAlive = flagIn(boss.unlocked) && !closed && !(isRaid && action === 'collect');
  return {
    ...boss,
    ...look,
    isRaid,
    picture: isAlive ? boss.src_lg : (boss.dsrc_lg ?? boss.src_lg),
    owner: party?.owner_alias ?? boss.owner,
    att: isTold && OrrinMobile.formatNumber(boss.att),
    def: isTold && !party && OrrinMobile.formatNumber(boss.def),
    clock: hasClock(boss) && look.clock,
    clock_id: clockId(boss),
    hasTrophies: !missing.length && !party && boss.rate !== undefined,
    life: look.size === 'large' && boss.health,
    goal: boss.reward_chance && `${participationIn(boss.min_actions_percent_progress).percent}`,
    requirements: type === 'world' || look === EXPIRED ? [] : missing.filter((entry) => entry !== WAITS),
    isWaiting: missing[0] === WAITS && look !== EXPIRED,
    isSingle: type === 'single',
    isCollect: action === 'collect',
    pass: isRaid && !party && raid_pass && passIn(raid_pass),
  };
}

const passIn = ({ can_use_pass, can_buy_pass, raid_pass_cost }: RaidPassData) => ({
  use: can_use_pass,
  buy: !flagIn(can_use_pass) && flagIn(can_buy_pass),
  isFree: Number(raid_pass_cost) === 0,
});
