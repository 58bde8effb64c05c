/*
 * Composes whole scenes around the shape of an icon, from the sky at the back to the light on the
 * ground or water in front. Most join the words of the picture into a name, which seeds the stars,
 * ridges and trees, so a picture keeps its landscape whenever it is drawn. Each scene first
 * defines the gradients that its later layers use by id. The two boss scenes share their shore and
 * the extra sky above.
 */
import { aurora, block, EMBER, moon, pines, rays, ridge, scene, silhouette, stars } from './layers';
import { fade, glow, glowFor, metalFor, pick } from './light';
import { cast } from './things';

const SKIES = [
  ['#0b1a2b', '#1d4560', '#3f7a8e'],
  ['#151429', '#3a2f4d', '#7a5470'],
  ['#0b1c24', '#1b4a52', '#4f9088'],
];

export function place(shape: string, words: string[]): string {
  const name = words.join();
  const sky = pick(name, SKIES);
  // Far ridges come before near ones, and the far one takes the middle colour of the sky. The fire
  // glows between the trees and the building, whose lower edge at 42 + 136 = 178 is just below the
  // ground line at 172.
  return scene(
    230,
    `${fade('sky', sky)}${glow('fire', EMBER)}${block('url(#sky)', 0, 172)}${stars(name, 100)}${moon(238, 40, 8)}
${ridge(name, 152, 70, sky[1] as string, '#ffffff38')}${ridge(name, 168, 40, '#14242f')}${pines(name, 172, '#0c161f')}${block('#0a121a', 172, 58)}
<ellipse cx="160" cy="160" rx="100" ry="66" fill="url(#fire)"/>${silhouette(shape, 92, 42, 136, '#e8a862', '#070b10', 1.2)}
<path stroke="${EMBER}" stroke-opacity=".35" stroke-linecap="round" d="M112 186h40M168 186h44M134 194h50M150 204h22"/>`,
  );
}

/** Extra sky above a boss, so that the texts of a battle don't cover its head. */
const ROOM = 50;

export function boss(shape: string, words: string[]): string {
  const name = words.join();
  const light = glowFor(words);
  // The sky reaches down to 240, just past the water's upper edge at 188 + ROOM = 238, so no gap
  // opens between them. The shore comes after the boss, whose lower edge at 196 disappears behind
  // the trees and water.
  return scene(
    230 + ROOM,
    `${fade('sky', ['#080d14', '#14222f', '#20384a'])}${glow('glow', light, 0.9)}${block('url(#sky)', 0, 190 + ROOM)}${stars(name, 130)}
<g transform="translate(0 ${ROOM})"><circle cx="165" cy="112" r="160" fill="url(#glow)"/>${ridge(name, 180, 80, '#1a2c3acc')}
${silhouette(shape, 63, 6, 190, light, '#101b26', 1.2)}${shore(name, light, '#0a1119', ['#17303f', '#0a1119'])}</g>`,
  );
}

/** Draws a defeated boss in the same landscape, at dawn. */
export function deadBoss(shape: string, words: string[]): string {
  // Without this word the name is the same as for the living boss, so the ridge and trees get the
  // same random numbers. The ridge also needs the same foot as in boss().
  const name = words.filter((word) => word !== 'dead').join();
  // The boss leans by 24 degrees around a point near its own middle, which is also the centre of
  // the rays and the glow.
  return scene(
    230 + ROOM,
    `${fade('sky', ['#4a3018', '#a8743a', '#f0c272'])}${glow('glow', '#ffe9b0', 0.95)}${block('url(#sky)', 0, 190 + ROOM)}
<g transform="translate(0 ${ROOM})">${rays(160, 120, '#ffe2a0')}<circle cx="160" cy="120" r="130" fill="url(#glow)"/>${ridge(name, 180, 80, '#8a5c2ecc')}
<g transform="rotate(24 160 120)">${silhouette(shape, 65, 22, 190, '#ffe2a0', '#38221a', 1.2)}</g>${shore(name, '#f0c272', '#2a1a10', ['#8a6030', '#20150d'])}</g>`,
  );
}

/** Draws mist, trees and water with a tiny ship, which makes the boss look huge. */
const shore = (name: string, light: string, dark: string, water: string[]): string =>
  `<linearGradient id="mist" x2="0" y2="1"><stop stop-color="${light}" stop-opacity="0"/><stop offset="1" stop-color="${light}" stop-opacity=".4"/></linearGradient>
<radialGradient id="mirror" cx=".5" cy="0" r=".6"><stop stop-color="${light}" stop-opacity=".45"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient>
${fade('water', water)}${glow('lantern', '#ffb152')}${block('url(#mist)', 130, 60)}${pines(name, 186, dark)}${block('url(#water)', 188, 42)}${block('url(#mirror)', 188, 42)}
<path stroke="${light}" stroke-opacity=".3" stroke-linecap="round" d="M40 206h34M232 200h48M92 217h30M196 214h26"/>
<circle cx="160" cy="198" r="26" fill="url(#lantern)"/><path fill="#05080c" d="M159 176h2v18h-2zM139 186q2 8 9 8h24q7 0 9-8l3-1q0 16-12 16h-24q-12 0-12-16z"/><path fill="#b8382a" d="M149 180q11 3 22 0l-2 11q-9 3-18 0z"/><circle cx="176" cy="191" r="1.5" fill="#ffe0a0"/>`;

export function season(shape: string, words: string[]): string {
  const name = words.join();
  // The moon, the fire and the icon are all centred on x = 242 and have to move together.
  return scene(
    140,
    `${fade('sky', ['#070d18', '#12304a', '#1d5068'])}${glow('fire', EMBER)}${block('url(#sky)', 0, 140)}${stars(name, 70)}${aurora(90)}
${ridge(name, 112, 56, '#16364a', '#d5e6f0')}${ridge(name, 124, 30, '#0f2433')}${moon(242, 44, 15)}${block('#0a1620', 118, 22)}
<ellipse cx="242" cy="112" rx="34" ry="20" fill="url(#fire)"/>${silhouette(shape, 200, 32, 84, '#c98448', '#05080c')}`,
  );
}

export function background(shape: string, words: string[]): string {
  const name = words.join();
  // The icon ends at 366, just below the waterline at 360. The water gets darker towards the
  // bottom and fills the lower 208 units.
  return scene(
    568,
    `${fade('sky', ['#060a11', '#0f2436', '#235069'])}${fade('water', ['#17303f', '#0d1820', '#0d1218'])}${glow('fire', EMBER, 0.8)}${block('url(#sky)', 0, 360)}${stars(name, 240)}${aurora(200)}
${ridge(name, 330, 110, '#173548', '#cfe2ee66')}${ridge(name, 352, 56, '#10222f')}${pines(name, 360, '#0a141c')}${block('url(#water)', 360, 208)}
<ellipse cx="160" cy="346" rx="130" ry="72" fill="url(#fire)"/>${silhouette(shape, 80, 206, 160, '#e0a05a', '#070b10')}
<path stroke="${EMBER}" stroke-opacity=".3" stroke-linecap="round" d="M104 374h50M170 374h52M128 388h70M142 404h34M150 424h22"/>`,
  );
}

/** Draws a banner with its icon on the right and room for a title. */
export function banner(shape: string, words: string[]): string {
  // The words choose only the light; the icon itself is gold on any banner. No name is needed,
  // since nothing here is random.
  const light = glowFor(words);
  // Scaled by .141, the icon's grid of 512 becomes about 72 units, from x = 228 to 300, with the
  // rays and glow around its middle. The rays fade out 130 units from there, at x = 134, which
  // keeps the left side calm for the title.
  return scene(
    86,
    `<linearGradient id="night"><stop stop-color="#3b120f"/><stop offset=".5" stop-color="#17131a"/><stop offset="1" stop-color="#2c1c14"/></linearGradient>${glow('glow', light, 0.6)}
${block('url(#night)', 0, 86)}<g opacity=".4">${rays(264, 43, light, 130)}</g><circle cx="264" cy="43" r="90" fill="url(#glow)"/><g transform="translate(228 6) scale(.141)">${cast(shape, metalFor(['gold']))}</g>`,
  );
}
