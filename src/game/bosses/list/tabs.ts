import { flagIn } from '../../views/server-values';
import type { BossListAnswer, BossType } from '../answers';
import { type BossBattleData, isOthers } from '../record';

const TABS = [
  { type: 'coop', count: 'coop' },
  { type: 'world', count: 'world' },
  { type: 'raid', count: 'raid' },
  // The server asks for these by one name, and counts them under another.
  { type: 'squad', count: 'ally' },
] as const;

export interface Tab {
  type: (typeof TABS)[number]['type'];
  /** How many wait there, or a mark that something can be done. */
  badge: string;
}

export function tabsFor({ active_count = {} }: Pick<BossListAnswer, 'active_count'>, hasRaids: boolean): Tab[] {
  return TABS.filter(({ type }) => type !== 'raid' || hasRaids).map(({ type, count: key }) => {
    const { count = 0, can_start, event } = active_count[key] ?? {};
    const calls = (key === 'coop' && flagIn(can_start)) || (key === 'raid' && flagIn(event));
    return { type, badge: Number(count) > 0 ? `${count}` : calls ? '!' : '' };
  });
}

/** Where a battle stands. */
export function tabOf(boss: BossBattleData): BossType {
  if (boss.type === 'raid' || boss.type === 'world') return boss.type;
  return isOthers(boss) ? 'squad' : 'coop';
}
