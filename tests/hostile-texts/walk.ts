import { expect } from 'vitest';
import { GAME_PATHS } from '../../server/hosts/addresses';
import type { World } from '../../server/world';
import { type Player, test } from '../player';

const SCRIPT = 'document.title = `hacked`';

const TEXTS = [
  ['markup', `"'><img src="/" onerror="${SCRIPT}"><script>${SCRIPT}</script>{{name}}&lt;`],
  ['a very long word', 'Hrafnagaldur'.repeat(20)],
  ['right-to-left text with emoji', '\u202eصيد الذئاب الرمادية 👩‍👩‍👧‍👦🐺'],
] as const;

/** Settings of the game server for new players. */
type Beginning = Partial<Pick<World, 'firstStage' | 'hasLockedFeatures' | 'beginning'>>;

/** Plays these steps three times, each time with another hostile text in all names and messages that the server sends. */
export function walk(
  screens: string,
  beginning: Beginning,
  steps: (player: Player, text: string) => Promise<void>,
): void {
  test.for(TEXTS)(`%s in all texts neither runs as code nor breaks ${screens}`, async ([, text], { newPlayer }) => {
    const player = await newPlayer();
    Object.assign(player.server.world, beginning);
    await putIntoAnswers(player, text);
    await player.open();
    await player.signIn();
    await steps(player, text);
    expect(player.problems).toEqual([]);
    expect(await player.page.title()).toBe('Skarnvald');
  });
}

/** Adds the hostile text to all texts that players read. These begin with a capital letter, unlike ids and keys. */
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
