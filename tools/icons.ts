// Gives the style sheet its icons: src/game/styles/icons.css says what each is called in the game.
import { icons as set } from '@iconify-json/game-icons';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import plugin from 'tailwindcss/plugin';

/** The grid on which the icons are drawn. The font's is finer, so that large icons keep their curves. */
const SIZE = 512;
const FINER = 2;

/** For private use: no text has these letters. */
const FIRST_LETTER = 0xe000;

/** `drawing` is a name of the icon set, or a path of our own. */
function pathOf(drawing: string): string {
  const path = /^M\d/.test(drawing) ? drawing : set.icons[drawing]?.body.match(/ d="([^"]+)"/)?.[1];
  if (!path) throw new Error(`there is no icon called ${drawing}`);
  return path;
}

/** Fonts count upwards, drawings downwards. */
function glyph(drawing: string, index: number): string {
  const path = svgpath(pathOf(drawing)).translate(0, -SIZE).scale(FINER, -FINER).round(0);
  return `<glyph unicode="&#${FIRST_LETTER + index};" d="${path}"/>`;
}

function font(drawings: string[]): string {
  const size = SIZE * FINER;
  const face = `<font-face font-family="icons" units-per-em="${size}" ascent="${size}" descent="0"/>`;
  const svg = `<svg><defs><font horiz-adv-x="${size}">${face}${drawings.map(glyph).join('')}</font></defs></svg>`;
  // Without a time of its own, the same icons always make the same style sheet.
  return Buffer.from(svg2ttf(svg, { ts: 0 }).buffer).toString('base64');
}

/** One font for all icons: a browser draws letters much faster than pictures. */
export default plugin.withOptions((names: Record<string, string> = {}) => ({ addBase, matchUtilities }) => {
  const drawings = [...new Set(Object.values(names))];
  addBase({ '@font-face': { fontFamily: 'icons', src: `url("data:font/ttf;base64,${font(drawings)}")` } });

  const icon = (drawing: string) => ({
    '--icon': `"\\${(FIRST_LETTER + drawings.indexOf(drawing)).toString(16)}"`,
  });
  matchUtilities({ icon, 'message-icon': icon, 'profile-icon': icon }, { values: names });
});
