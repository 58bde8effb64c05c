import { flagIn } from '../../views/server-values';
import type { BossListAnswer, BossType } from '../answers';
import { type BossBattleData, belongsToOther } from '../record';

const TABS = [
  { type: 'coop', count: 'coop' },
  { type: 'world', count: 'world' },
  { type: 'raid', count: 'raid' },
  // The server has two names for allies' bosses: one in paths, the other for their number.
  { type: 'squad', count: 'ally' },
] as const;

export interface Tab {
  type: (typeof TABS)[number]['type'];
  /** Number of bosses, or "!" if there is something to do. */
  badge: string;
}

export function tabsFor({ active_count = {} }: Pick<BossListAnswer, 'active_count'>, hasRaids: boolean): Tab[] {
  return TABS.filter(({ type }) => type !== 'raid' || hasRaids).map(({ type, count: key }) => {
    const { count = 0, can_start, event } = active_count[key] ?? {};
    const needsAttention = (key === 'coop' && flagIn(can_start)) || (key === 'raid' && flagIn(event));
    return { type, badge: Number(count) > 0 ? `${count}` : needsAttention ? '!' : '' };
  });
}

/** Returns the tab that lists a battle. */
export function tabOf(boss: BossBattleData): BossType {
  if (boss.type === 'raid' || boss.type === 'world') return boss.type;
  return belongsToOther(boss) ? 'squad' : 'coop';
}
