// Gives the style sheet its icons: src/game/styles/icons.css says what each is called in the game.
import { icons as set } from '@iconify-json/game-icons';
import plugin from 'tailwindcss/plugin';

/** A mask, so that the icon takes the colour of the text. `drawing` is a name of the icon set, or a path of our own. */
function mask(drawing: string): string {
  const body = /^M\d/.test(drawing) ? `<path d="${drawing}"/>` : set.icons[drawing]?.body;
  if (!body) throw new Error(`there is no icon called ${drawing}`);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512">${body}</svg>`;
  return `url("data:image/svg+xml,${svg.replaceAll('"', "'").replace(/[<>#%]/g, encodeURIComponent)}")`;
}

export default plugin.withOptions((drawings: Record<string, string> = {}) => ({ matchUtilities }) => {
  const icon = (drawing: string) => ({ '--icon': mask(drawing) });
  matchUtilities({ icon, 'message-icon': icon }, { values: drawings });
});
