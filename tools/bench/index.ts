// How fast the built game is in the browser, what it leaves behind there, and how much of it there is.
// Times stand beside a floor taken in the same run, since a busy machine slows both.
import { measureHome } from './home';
import { measureLeaks } from './leaks';
import { measureList, measureTap } from './quests';
import { measureScreens } from './screens';
import { measureSizes } from './sizes';
import { visit } from './visit';

const player = await visit();
try {
  for (const measure of [measureHome, measureList, measureTap, measureScreens, measureLeaks]) await measure(player);
} finally {
  await player.close();
}
await measureSizes();
