// Adds the icons to the style sheet. src/game/styles/icons.css lists them with their names in the game.
import { icons as set } from '@iconify-json/game-icons';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import plugin from 'tailwindcss/plugin';

/** Width and height of the drawings. The font uses a finer grid, so that large icons keep their curves. */
const SIZE = 512;
const GRID_SCALE = 2;

/** Start of Unicode's private use area, whose characters no text contains. */
const FIRST_CHARACTER = 0xe000;

/** Returns an icon's SVG path. `drawing` is a name in the icon set, or such a path. */
function pathOf(drawing: string): string {
  const path = /^M\d/.test(drawing) ? drawing : set.icons[drawing]?.body.match(/ d="([^"]+)"/)?.[1];
  if (!path) throw new Error(`there is no icon called ${drawing}`);
  return path;
}

/** Returns an icon as a character of the font. It is flipped, because the vertical axis of fonts points upwards. */
function glyph(drawing: string, index: number): string {
  const path = svgpath(pathOf(drawing)).translate(0, -SIZE).scale(GRID_SCALE, -GRID_SCALE).round(0);
  return `<glyph unicode="&#${FIRST_CHARACTER + index};" d="${path}"/>`;
}

function font(drawings: string[]): string {
  const size = SIZE * GRID_SCALE;
  const face = `<font-face font-family="icons" units-per-em="${size}" ascent="${size}" descent="0"/>`;
  const svg = `<svg><defs><font horiz-adv-x="${size}">${face}${drawings.map(glyph).join('')}</font></defs></svg>`;
  // With a fixed time stamp, the same icons always result in the same style sheet.
  return Buffer.from(svg2ttf(svg, { ts: 0 }).buffer).toString('base64');
}

/** Puts all icons into one font, because browsers draw characters much faster than pictures. */
export default plugin.withOptions((names: Record<string, string> = {}) => ({ addBase, matchUtilities }) => {
  const drawings = [...new Set(Object.values(names))];
  addBase({ '@font-face': { fontFamily: 'icons', src: `url("data:font/ttf;base64,${font(drawings)}")` } });

  const icon = (drawing: string) => ({
    '--icon': `"\\${(FIRST_CHARACTER + drawings.indexOf(drawing)).toString(16)}"`,
  });
  matchUtilities({ icon, 'message-icon': icon, 'profile-icon': icon }, { values: names });
});
