// How fast the built game is in the browser, what it leaves behind there, and how much of it there is.
// `npm run bench home tap` measures these two only.
import { stop } from '../mistakes';
import { measureHome } from './home';
import { measureLeaks } from './leaks';
import { measureList, measureTap } from './quests';
import { measureScreens } from './screens';
import { measureSizes } from './sizes';
import { type Visit, visit } from './visit';

const MEASURES: Record<string, (player: Visit) => Promise<void>> = {
  home: measureHome,
  list: measureList,
  tap: measureTap,
  screens: measureScreens,
  leaks: measureLeaks,
  sizes: measureSizes,
};

const names = Object.keys(MEASURES);
const chosen = process.argv.slice(2);
for (const name of chosen) if (!names.includes(name)) stop(`There is no ${name} to measure, only ${names.join(', ')}.`);

const player = await visit();
try {
  for (const name of names) if (!chosen.length || chosen.includes(name)) await MEASURES[name]?.(player);
} finally {
  await player.close();
}
