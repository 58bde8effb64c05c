import { beforeEach, expect, test } from 'vitest';
import { openPage } from '../../testing/page';
import { ZEPStats } from './zep-stats';

// The plug-in caches databases as long as the page exists, so each test uses its own.
let tests = 0;
let base: string;
const stored = () => JSON.parse(localStorage.getItem(`zep_stats_db::${base}`) ?? 'null');

beforeEach(async () => {
  base = `db${++tests}`;
  ZEPStats.init(await openPage());
});

test.each([
  [undefined, 1, 1],
  [undefined, '3', 3],
  [undefined, 'x', 0],
  ['4', 2, 6],
  [['a'], 'x', 0],
])('a count of %j increased by %j is %i', async (before, amount, after) => {
  localStorage.setItem(`zep_stats_db::${base}`, JSON.stringify({ actions: { fights: before } }));
  await ZEPStats.qIncrementCount(base, 'actions', 'fights', amount);
  expect(stored()).toEqual({ actions: { fights: after } });
  expect(await ZEPStats.qFetchCount(base, 'actions', 'fights')).toBe(after);
});

test('an unknown count is false, and a reset one is 0', async () => {
  expect(await ZEPStats.qFetchCount(base, 'actions', 'fights')).toBe(false);
  await ZEPStats.qResetCount(base, 'actions', 'fights');
  expect(await ZEPStats.qFetchCount(base, 'actions', 'fights')).toBe(0);
});

test('values are added to a list, which replaces a count', async () => {
  await ZEPStats.qIncrementCount(base, 'stats', 'times', 5);
  expect(await ZEPStats.qFetchAggregatedEntries(base, 'stats', 'times')).toEqual([]);
  await ZEPStats.qUpdateAggregateEntry(base, 'stats', 'times', 12);
  await ZEPStats.qUpdateAggregateEntry(base, 'stats', 'times', { ms: 30 });
  expect(await ZEPStats.qFetchAggregatedEntries(base, 'stats', 'times')).toEqual([12, { ms: 30 }]);
  expect(stored()).toEqual({ stats: { times: [12, { ms: 30 }] } });
  await ZEPStats.qResetAggregatedEntries(base, 'stats', 'times');
  expect(stored()).toEqual({ stats: { times: [] } });
});
