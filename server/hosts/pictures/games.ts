// Large pictures of the games and events.
import { aurora, block, figure, moon, pines, ridge, scene, silhouette, stars, WIDTH } from './layers';
import { dice, fade, glow } from './light';

/**
 * The outline starts at the lower left corner, so x is the stake's left edge, not its centre. It
 * is 9 wide, and the point adds 9 to the height.
 */
const stake = (x: number, foot: number, height: number, fill: string): string =>
  `<path fill="${fill}" d="M${x} ${foot}v${-height}l4.5-9 4.5 9v${height}z"/>`;

/**
 * Here x is the middle of the handle and y its upper end. The flame's lower edge lies at y
 * whatever the size, so it stands on the handle. The glow needs a gradient with the id fire, which
 * the picture around the torch has to define.
 */
const torch = (x: number, y: number, size: number): string =>
  `<path fill="#0a0706" d="M${x - 1.5 * size} ${y}h${3 * size}v${40 * size}h${-3 * size}z"/><circle cx="${x}" cy="${y - 4}" r="${34 * size}" fill="url(#fire)"/>${figure('fire', x - 10 * size, y - 20 * size, 20 * size, '#ffdc8a')}`;

/** Extra sky for the clock and for tall phones. Smaller screens cut it off, since pictures keep their lower edge. */
const ROOM = 170;

/** Draws the arena: a ring of stakes, which grow towards the viewer, with a crowd in front. */
export function arena(): string {
  // The stakes start every 10 units and are 9 wide, which leaves thin gaps. They run from -6 to
  // 333, past both edges of the picture.
  const stakes = Array.from({ length: 34 }, (_, index) => {
    const x = index * 10 - 6;
    // Zero in the middle of the ring and about 1 at both edges. A stake at x = 160 would have its
    // foot at 196 and a height of 34, one at x = 0 would have 216 and 68, before the few units
    // that make the tops uneven.
    const near = ((x - 160) / 160) ** 2;
    return stake(x, 196 + near * 20, 34 + near * 34 + (index % 3) * 4, index % 2 ? '#1a0f0d' : '#221411');
  });
  // Sky and stars stay outside the group, which moves everything else down by ROOM, so the numbers
  // inside still count from the top of a picture 250 high. The sand has to follow the stakes: its
  // curved edge, at 195 in the middle and 214 at the sides, hides their feet.
  return scene(
    250 + ROOM,
    `${fade('sky', ['#090c14', '#2c1718', '#8a3a1c'])}${glow('fire', '#ffa03c', 0.95)}${glow('sun', '#ffb25a', 0.9)}${glow('sand', '#ffcf8a', 0.9)}
${block('url(#sky)', 0, 250 + ROOM)}${stars('arena', 90 + ROOM)}<g transform="translate(0 ${ROOM})"><circle cx="160" cy="150" r="150" fill="url(#sun)"/>${ridge('arena', 160, 80, '#3a1d18')}${stakes.join('')}
<path fill="#5e3518" d="M0 250V214Q160 176 320 214V250z"/><ellipse cx="160" cy="214" rx="150" ry="34" fill="url(#sand)"/>
${torch(46, 120, 1.25)}${torch(274, 120, 1.25)}${torch(104, 140, 1)}${torch(216, 140, 1)}<ellipse cx="160" cy="222" rx="62" ry="7" fill="#2a1408" opacity=".6"/>
${figure('swordman', 98, 164, 59, '#0b0706')}${figure('swordwoman', 163, 164, 59, '#0b0706', true)}${crowd('#0b0809')}</g>`,
  );
}

/** Draws the heads of the crowd along the lower edge. */
function crowd(fill: string): string {
  const roll = dice('crowd');
  const heads = Array.from({ length: 17 }, (_, index) => {
    // A head moves at most 3 units from its place in the row. The shoulders are centred at 254 or
    // lower, so the picture's edge at 250 leaves only their tops.
    const [x, y, size] = [index * 20 + roll(7) - 3, 241 + roll(5), 5 + roll(3)];
    return `<circle cx="${x}" cy="${y}" r="${size}"/><ellipse cx="${x}" cy="${y + 13}" rx="${size * 2}" ry="9"/>`;
  });
  return `<g fill="${fill}">${heads.join('')}</g>`;
}

/**
 * Centre and half the size of each island on the chart. Flags stand in the centres, and the last island is the
 * player's.
 */
const ISLES = [
  [56, 66, 46, 30],
  [160, 50, 42, 26],
  [266, 72, 46, 32],
  [52, 176, 44, 30],
  [270, 184, 46, 30],
  [160, 236, 74, 34],
] as const;

/** Draws the sea chart of the guild wars. */
export function chart(): string {
  const roll = dice('chart');
  const waves = Array.from({ length: 46 }, () => `M${roll(310)} ${roll(285)}q4-4 8 0t8 0`).join('');
  // The gradients land and home are defined here because isle() fills its islands with them. The
  // large glow is centred on the last entry of ISLES and must move with it.
  return scene(
    290,
    `${fade('land', ['#4c6a5e', '#243a38'])}${fade('home', ['#a87d3c', '#4a3216'])}${glow('fire', '#ffb25a', 0.5)}
<radialGradient id="sea" cx=".5" cy=".45" r=".75"><stop stop-color="#1f5066"/><stop offset="1" stop-color="#0a1822"/></radialGradient>${block('url(#sea)', 0, 290)}
<path fill="none" stroke="#8fd0e6" stroke-opacity=".16" d="${waves}"/><circle cx="160" cy="236" r="120" fill="url(#fire)"/>${ISLES.map(isle).join('')}`,
  );
}

/** Draws an island with shallow water around it and three peaks. */
function isle([x, y, width, height]: (typeof ISLES)[number], index: number): string {
  const isOwn = index === ISLES.length - 1;
  const shore = coast(x, y, width, height);
  // A stroke lies half inside its line, and the land drawn later covers that half. Widths of 22
  // and 11 therefore show 11 and 5.5 units of shallow water, stronger near the shore.
  const depth = (reach: number, strength: number) =>
    `<path fill="none" stroke="#7fc4dc" stroke-opacity="${strength}" stroke-width="${reach}" stroke-linejoin="round" d="${shore}"/>`;
  const peaks = [
    [-0.5, 0.1, 9],
    [0.4, -0.15, 11],
    [0.05, 0.35, 13],
  ].map(([right = 0, down = 0, rise = 0]) => {
    const [left, top] = [x + right * width - rise * 0.8, y + down * height - rise];
    // Each slope is 0.8 * rise wide. The snow starts at half a rise from the left, where the slope
    // is 0.375 * rise below the top, so other slopes need other numbers for the snow.
    return `<path fill="${isOwn ? '#8a6a3a' : '#3f5a62'}" d="M${left} ${top + rise}l${rise * 0.8} ${-rise} ${rise * 0.8} ${rise}z"/><path fill="#e8eef2" d="M${left + rise * 0.5} ${top + rise * 0.375}l${rise * 0.3} ${-rise * 0.375} ${rise * 0.3} ${rise * 0.375} ${-rise * 0.3} ${rise * 0.12}z"/>`;
  });
  return `${depth(22, 0.1)}${depth(11, 0.16)}<path fill="#04090d" transform="translate(0 4)" d="${shore}"/>
<path fill="url(#${isOwn ? 'home' : 'land'})" stroke="${isOwn ? '#ffcb62' : '#a9c7c2'}" stroke-width="${isOwn ? 1.6 : 0.8}" d="${shore}"/>${peaks.join('')}`;
}

/** Returns an irregular coastline around a point. */
function coast(x: number, y: number, width: number, height: number): string {
  // The seed depends on x, so a coast keeps its shape when y or the size changes, but not when it
  // moves sideways.
  const roll = dice(`coast${x}`);
  const corners = Array.from({ length: 11 }, (_, index) => {
    const angle = (index / 11) * 2 * Math.PI;
    // Between 0.76 and 1.19 of the given size, so a corner can lie beyond it.
    const reach = 0.76 + roll(44) / 100;
    return [x + Math.cos(angle) * width * reach, y + Math.sin(angle) * height * reach] as const;
  });
  const middles = corners.map((corner, index) => {
    const next = corners[(index + 1) % corners.length] ?? corner;
    return `${Math.round((corner[0] + next[0]) / 2)} ${Math.round((corner[1] + next[1]) / 2)}`;
  });
  // Each corner only pulls a curve that runs between the middles of its two sides. Neighbouring
  // curves meet in the same direction, so the coast has no kinks. The path must start at the last
  // middle, because the first curve bends around corner 0.
  const curves = corners.map(([right, down], index) => `Q${Math.round(right)} ${Math.round(down)} ${middles[index]}`);
  return `M${middles.at(-1)}${curves.join('')}z`;
}

/** Draws the island of the battle royale. */
export const island = (): string =>
  scene(
    250,
    `${fade('sky', ['#060a12', '#152a40', '#3f5f74'])}${fade('water', ['#24485a', '#0a141d'])}${glow('fire', '#ff8a3c')}${block('url(#sky)', 0, 160)}${stars('island', 120)}${aurora(110)}${moon(278, 66, 12)}
<circle cx="160" cy="106" r="92" fill="url(#fire)"/>${block('url(#water)', 158, 92)}<path fill="#0a1016" d="M70 160q18-22 34-24l14-26 16 12 20-44 22 34 12-8 18 30q26 4 44 26z"/>
<path fill="#e8a862" opacity=".55" d="M154 78l-12 27 10-4 6 8 8-10 8 2z"/>${figure('fire', 130, 34, 48, '#ffd98a')}
<path stroke="#ff9a4c" stroke-opacity=".45" stroke-linecap="round" d="M70 160h180M110 170h40M160 176h56M126 184h70M150 194h30"/>`,
  );

const MOONLIGHT = '#fff1cf';

/** Draws the picture behind the calendar's doors. */
export const calendar = (shape: string): string =>
  scene(
    400,
    `${fade('sky', ['#08101d', '#14405a', '#3f8a94'])}${fade('water', ['#2a6a78', '#0a1822'])}${glow('moon', MOONLIGHT, 0.95)}${block('url(#sky)', 0, 290)}${stars('calendar', 260)}${aurora(230)}
${ridge('calendar', 282, 110, '#1d4a5e', '#e8f4fb')}<circle cx="160" cy="166" r="156" fill="url(#moon)"/><circle cx="160" cy="150" r="84" fill="#fff3d8"/>${block('url(#water)', 282, 118)}
<path stroke="${MOONLIGHT}" stroke-opacity=".6" stroke-width="2" stroke-linecap="round" d="M120 300h80M104 314h60M176 314h44M130 330h70M146 346h34M112 360h50"/>${silhouette(shape, 82, 152, 158, '#e8a862', '#0a1016')}`,
  );

/** Draws the empty branch. The moon is in the middle, so that it stays there on any phone. */
export const branch = (): string => moonlit();

/** Draws a target on the branch, with a crosshair. */
export const hunt = (shape: string): string =>
  moonlit(`<path fill="#080c12" transform="translate(104 86) scale(.262)" d="${shape}"/>
<g fill="none" stroke="#dd3a1f" stroke-width="4" stroke-linecap="round"><circle cx="168" cy="144" r="78"/><path d="M168 50v34M168 204v34M74 144h34M228 144h34"/></g>`);

/**
 * The guest comes last inside the moved group, so it covers the scenery and shares the branch's
 * coordinates. The target of hunt() ends at 86 + 512 * .262, about 220, which is on the branch.
 */
const moonlit = (guest = ''): string =>
  scene(
    470,
    `${fade('sky', ['#070b14', '#24304a', '#6a5a6e'])}${fade('mist', ['#121824', '#3c3c54'])}${glow('moon', MOONLIGHT, 0.8)}${block('url(#sky)', 0, 370)}${stars('hunt', 250)}
<g transform="translate(0 90)"><circle cx="168" cy="128" r="158" fill="url(#moon)"/><circle cx="168" cy="128" r="88" fill="#fdf0d2"/><g fill="#e6d5b0" opacity=".6"><circle cx="120" cy="98" r="15"/><circle cx="216" cy="158" r="20"/><circle cx="206" cy="78" r="9"/></g>
${ridge('hunt', 262, 60, '#1a2230')}${pines('hunt', 270, '#121824')}${block('#121824', 270, 40)}${block('url(#mist)', 280, 40)}${pines('near', 318, '#0b1018')}${block('#0b1018', 318, 62)}
<path fill="#080c12" d="M-4 232C60 220 110 214 150 210S250 196 ${WIDTH + 10} 204v10C250 208 200 218 150 222S50 236-4 250zM60 226l-16-30 22 26zM250 203l26-32-14 34z"/>${guest}</g>`,
  );
