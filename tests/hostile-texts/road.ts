import { expect } from 'vitest';
import { GAME_PATHS } from '../../server/hosts/addresses';
import type { World } from '../../server/world';
import { type Player, test } from '../player';

const SCRIPT = 'document.title = `hacked`';

const TEXTS = [
  ['markup', `"'><img src="/" onerror="${SCRIPT}"><script>${SCRIPT}</script>{{name}}&lt;`],
  ['a word without end', 'Hrafnagaldur'.repeat(20)],
  ['right-to-left writing and emoji', '\u202eصيد الذئاب الرمادية 👩‍👩‍👧‍👦🐺'],
] as const;

/** How newcomers begin, where it isn't the usual. */
type Beginning = Partial<Pick<World, 'firstStage' | 'hasLockedFeatures' | 'beginning'>>;

/** Walks from the first screen on, once with each text in all names and messages. */
export function walk(road: string, beginning: Beginning, steps: (player: Player, text: string) => Promise<void>): void {
  test.for(TEXTS)(`%s neither runs nor breaks a screen on the road ${road}`, async ([, text], { newPlayer }) => {
    const player = await newPlayer();
    Object.assign(player.server.world, beginning);
    await putIntoAnswers(player, text);
    await player.open();
    await player.signIn();
    await steps(player, text);
    expect(player.complaints).toEqual([]);
    expect(await player.page.title()).toBe('Skarnvald');
  });
}

/** Before each text that is meant to be read. Those begin with a capital, what programs read doesn't. */
async function putIntoAnswers({ context }: Player, text: string): Promise<void> {
  const isForGame = ({ pathname }: URL) => GAME_PATHS.test(pathname);
  await context.route(isForGame, async (route) => {
    const response = await route.fetch();
    const json = JSON.parse(await response.text(), (_, value) =>
      typeof value === 'string' && /^[A-Z][a-z]/.test(value) ? `${text} ${value}` : value,
    );
    await route.fulfill({ response, json });
  });
}
