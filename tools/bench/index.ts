// Measures how fast the built game is in the browser, what memory it leaks there, and how large its files are.
// `npm run bench home tap` runs only these two measurements.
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
for (const name of chosen)
  if (!names.includes(name)) stop(`There is no measurement ${name}, only ${names.join(', ')}.`);

const player = await visit();
try {
  for (const name of names) if (!chosen.length || chosen.includes(name)) await MEASURES[name]?.(player);
} finally {
  await player.close();
}
