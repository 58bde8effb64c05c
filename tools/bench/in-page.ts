import type { QuestList } from '../../src/game/quests/answers';

declare global {
  interface Window {
    bench: Tools;
  }
}

interface Tools {
  /** Waits until all rows are drawn and the browser is idle. */
  rest(): Promise<void>;
  /** Returns how many milliseconds it takes to run `draw` and lay out the result. */
  time(draw: () => unknown): Promise<number>;
  /** Draws a long list of quests. */
  drawQuests(): void;
}

/** Runs in the page, so it can't use anything that is defined outside of it. */
export async function placeTools(quests: number): Promise<void> {
  const { _framework: framework } = window;
  const view = framework?.getPersistentView('quest_view', 'QuestView');
  const answer = await framework?.qAjaxRequest('load_quest/');
  if (!view || !answer) throw new Error('there are no quests');
  const list: QuestList = { ...answer, quests: [] };
  while (list.quests.length < quests) list.quests.push(...answer.quests);
  list.quests.length = quests;
  window.bench = {
    async rest() {
      const frame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
      do await frame();
      while (document.querySelectorAll('.quest-li').length < quests);
      // The last rows still have to be laid out.
      await frame();
    },
    async time(draw) {
      // The browser is usually idle, too, when a player taps.
      await this.rest();
      const start = performance.now();
      await draw();
      document.getElementById('game_content')?.getBoundingClientRect();
      return performance.now() - start;
    },
    drawQuests: () => view.load(list),
  };
}
