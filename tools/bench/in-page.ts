import type { QuestList } from '../../src/game/quests/answers';

declare global {
  interface Window {
    bench: Tools;
  }
}

interface Tools {
  /** Until all rows are drawn, and nothing else is to be done. */
  rest(): Promise<void>;
  /** Milliseconds until what `draw` does is laid out. */
  time(draw: () => unknown): Promise<number>;
  /** The list of quests, each with many others like it. */
  drawQuests(): void;
}

/** Runs in the page, so it can use nothing from outside. */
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
      // The last rows are still to be laid out.
      await frame();
    },
    async time(draw) {
      // Each drawing begins so, as a player's does.
      await this.rest();
      const start = performance.now();
      await draw();
      document.getElementById('game_content')?.getBoundingClientRect();
      return performance.now() - start;
    },
    drawQuests: () => view.load(list),
  };
}
