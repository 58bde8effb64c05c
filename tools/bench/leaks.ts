import type { CDPSession, Page } from 'playwright-core';
import { print } from './report';
import { TOUR, tour } from './tour';
import type { Visit } from './visit';

const ROUNDS = 8;
/** Time that the last screen needs to draw all of its rows and banners. */
const DRAWING_MS = 2000;

/**
 * Measures what many changes of screen leave in memory. The first half of them isn't counted, since browsers fill their
 * caches then.
 */
export async function measureLeaks({ context, page, restart }: Visit): Promise<void> {
  await restart();
  const devtools = await context.newCDPSession(page);
  await page.evaluate(tour, { taps: TOUR, rounds: ROUNDS });
  const before = await count(page, devtools);
  await page.evaluate(tour, { taps: TOUR, rounds: ROUNDS });
  const after = await count(page, devtools);
  console.log(`Left behind by ${ROUNDS * TOUR.length} changes of screen (aim: nothing)`);
  for (const [name, amount] of Object.entries(after)) print(`  ${name}`, String(amount - (before[name] ?? 0)));
}

async function count(page: Page, devtools: CDPSession): Promise<Record<string, number>> {
  await page.waitForTimeout(DRAWING_MS);
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters');
  return {
    'KB of memory': Math.round(usedSize / 1024),
    'page elements': nodes,
    'page listeners': jsEventListeners,
    views: await countOf(devtools, 'ZEPView.prototype'),
    callbacks: await countOf(devtools, 'Object.getPrototypeOf(_framework.newCallback({ scope: {} }))'),
    ...(await page.evaluate(countSubscribers)),
  };
}

/** Returns how many objects with this prototype are still in memory. */
async function countOf(devtools: CDPSession, prototype: string): Promise<number> {
  const { result } = await devtools.send('Runtime.evaluate', { expression: prototype });
  const { objects } = await devtools.send('Runtime.queryObjects', { prototypeObjectId: result.objectId ?? '' });
  const length = await devtools.send('Runtime.callFunctionOn', {
    functionDeclaration: 'function () { return this.length }',
    objectId: objects.objectId,
  });
  await devtools.send('Runtime.releaseObject', { objectId: objects.objectId ?? '' });
  return length.result.value;
}

function countSubscribers(): Record<string, number> {
  const { _framework: framework } = window;
  const { ZEPTimer, libraries } = window as unknown as typeof import('../../src/game') & {
    libraries: { $: { _data(element: EventTarget, key: 'events'): Record<string, unknown[]> } };
  };
  // The framework lists its subscribers only in the development environment.
  framework?.setConfig('env', 'dev');
  const lists = (record: object = {}) => Object.values(record).flat().length;
  const user = framework?.fetchObject('user') as { _events?: object } | undefined;
  return {
    countdowns: ZEPTimer.timers.length,
    'channel subscribers': lists(framework?.fetchSubscibers()),
    'followers of the player': lists(user?._events),
    'handlers of the whole page':
      lists(libraries.$._data(document, 'events')) + lists(libraries.$._data(window, 'events')),
  };
}
