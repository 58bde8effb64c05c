import { placeTools } from './in-page';
import { printRatio, printTime } from './report';
import type { Visit } from './visit';

const QUESTS = 50;
const RUNS = 40;

/** Measures how long the first rows of a long list take to appear, compared to inserting the finished markup. */
export async function measureList({ page, restart }: Visit): Promise<void> {
  await restart();
  await page.evaluate(placeTools, QUESTS);
  const { game, baseline } = await page.evaluate(async (runs) => {
    const { bench } = window;
    const content = document.getElementById('game_content') as HTMLElement;
    bench.drawQuests();
    await bench.rest();
    const markup = content.innerHTML;
    const drawMarkup = () => {
      content.innerHTML = markup;
    };
    const times: { game: number[]; baseline: number[] } = { game: [], baseline: [] };
    for (let run = 0; run < runs; run++) {
      times.game.push(await bench.time(bench.drawQuests));
      times.baseline.push(await bench.time(drawMarkup));
    }
    return times;
  }, RUNS);
  printRatio(`First of ${QUESTS} quests`, game, baseline, 1.3);
}

/** Measures the time from a tap on a quest to its drawn result, without the time of the server. */
export async function measureTap({ page, restart }: Visit): Promise<void> {
  await restart();
  await page.evaluate(placeTools, QUESTS);
  const times = await page.evaluate(async (runs) => {
    const { bench } = window;
    bench.drawQuests();
    const id = document.querySelector('.quest-li [id^="quest_entry_"]')?.id.split('_').pop();
    const answer = await window._framework?.qAjaxRequest(`do_quest/${id}`);
    const { $ } = (window as unknown as { libraries: { $: JQueryStatic } }).libraries;
    $.ajaxTransport('+*', ({ url = '' }) => {
      if (!url.includes('/do_quest/')) return;
      return { send: (_, done) => done(200, 'success', { json: answer }), abort() {} };
    });
    const tap = async () => {
      document.querySelector<HTMLElement>('.quest-action')?.click();
      while (!document.querySelector('#quest_response_results > *')) await null;
    };
    const taps: number[] = [];
    for (let run = 0; run < runs; run++) {
      bench.drawQuests();
      taps.push(await bench.time(tap));
    }
    return taps;
  }, RUNS);
  printTime('Tap on a quest', times, 8);
}
