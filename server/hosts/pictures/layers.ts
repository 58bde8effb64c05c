/*
 * Builds the layers of a picture as strings of SVG, which callers join inside scene(), where later
 * layers cover earlier ones. Coordinates are units of a picture 320 wide. Ridges, trees and stars
 * get their random numbers from a name, so the same arguments give the same landscape again. The
 * silhouette, moon, rays and aurora bring definitions with fixed ids, so a second one in the same
 * picture, or another gradient with such an id, would clash.
 */
import { shapeOf } from './icons';
import { dice, glow } from './light';

export const WIDTH = 320;
export const EMBER = '#ff9a3c';

/** Returns a picture that fills its box and is cropped if necessary. */
export const scene = (height: number, inner: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${height}" width="${WIDTH * 2}" height="${height * 2}" preserveAspectRatio="xMidYMid slice">${inner}</svg>`;

/**
 * A gradient made by fade() stretches over this block alone, not over the whole picture.
 */
export const block = (fill: string, y: number, height: number): string =>
  `<path fill="${fill}" d="M0 ${y}h${WIDTH}v${height}H0z"/>`;

/** Draws an icon as a silhouette with a thin, lit edge. */
export const silhouette = (
  shape: string,
  x: number,
  y: number,
  size: number,
  light: string,
  dark: string,
  edge = 1,
): string =>
  `<g transform="translate(${x} ${y}) scale(${+(size / 512).toFixed(3)})"><defs><path id="shape" d="${shape}"/></defs><use href="#shape" fill="${light}"/><use href="#shape" fill="${dark}" x="${5 * edge}" y="${3 * edge}"/></g>`;

/** Draws an icon in a single colour. */
export const figure = (icon: string, x: number, y: number, size: number, fill: string, turned = false): string =>
  `<path fill="${fill}" transform="translate(${turned ? x + size : x} ${y}) scale(${turned ? '-' : ''}${+(size / 512).toFixed(3)} ${+(size / 512).toFixed(3)})" d="${shapeOf(icon)}"/>`;

/** Draws mountains across the whole width, with snow if it has a colour. */
export function ridge(name: string, foot: number, height: number, fill: string, snow?: string): string {
  // The foot is part of the seed, so two ridges with one name differ when they stand at different
  // heights.
  const roll = dice(name + foot);
  let [x, y] = [-30 + roll(20), foot];
  let land = `M${x} ${y}`;
  let caps = '';
  // A mountain is at least 48 wide, so the loop ends, and the last one reaches or passes the right
  // edge.
  while (x < WIDTH) {
    const [rise, up, down] = [height / 2 + roll(height / 2), 24 + roll(26), 24 + roll(26)];
    const [left, right] = [up / 4, down / 4];
    const top = foot - rise;
    const cap = (y - top) / 4;
    // The valley stays up to a third of the rise above the foot, which makes the ridge uneven.
    land += `L${x + up} ${top}l${down} ${rise - roll(rise / 3)}`;
    // The snow covers the top quarter: with a rise of 40 and slopes 24 and 32 wide, it reaches 10
    // down, 6 to the left and 8 to the right. The steps between give it a jagged lower edge.
    caps += `M${x + up} ${top}l${right} ${cap}l${-right * 0.7} ${-cap * 0.2}l${-right * 0.4} ${cap * 0.5}l${-left * 0.5} ${-cap * 0.5}L${x + up - left} ${top + cap}z`;
    x += up + down;
    y = foot;
  }
  // The land continues below the foot by its full height, so that nearer layers can overlap it
  // without a gap.
  return `<path fill="${fill}" d="${roundNumbers(land)}V${foot + height}H-30z"/>${snow ? `<path fill="${snow}" d="${roundNumbers(caps)}"/>` : ''}`;
}

const roundNumbers = (path: string): string => path.replace(/-?\d+\.\d+/g, (number) => `${Math.round(+number)}`);

/** Draws the treetops of a forest. */
export function pines(name: string, foot: number, fill: string): string {
  const roll = dice(`${name}pines`);
  let path = `M-9 ${foot + 9}V${foot}`;
  for (let x = -9; x < WIDTH + 9; ) {
    const half = 3 + roll(4);
    // A tree is at least as tall as it is wide, from 6 up to 20 units.
    const tall = half * 2 + roll(9);
    path += `l${half} ${-tall}l${half} ${tall}`;
    x += half * 2;
    // About one tree in four is followed by a gap, of 0 to 13 units.
    const gap = roll(4) ? 0 : roll(14);
    path += `h${gap}`;
    x += gap;
  }
  return `<path fill="${fill}" d="${path}v9z"/>`;
}

export function stars(name: string, height: number): string {
  const roll = dice(`${name}stars`);
  // A line of no length shows as a dot only because of the round caps below.
  const path = Array.from({ length: height / 4 }, () => `M${roll(WIDTH)} ${roll(height)}h0`).join('');
  return `<path stroke="#ece3cf" stroke-opacity=".6" stroke-linecap="round" d="${path}"/>`;
}

export const moon = (x: number, y: number, size: number): string =>
  `${glow('moon', '#fff1cf', 0.6)}<circle cx="${x}" cy="${y}" r="${size * 4}" fill="url(#moon)"/><circle cx="${x}" cy="${y}" r="${size}" fill="#fff3d8"/>`;

/** Draws rays of light that fade out before the edge. */
export function rays(x: number, y: number, light: string, reach = 220): string {
  const path = Array.from({ length: 14 }, (_, ray) => {
    const [from, to] = [ray - 0.22, ray + 0.22].map((turn) => {
      // The rays are 240 long, so a reach well below that hides their straight ends.
      const angle = (turn / 14) * 2 * Math.PI;
      return `${Math.round(x + 240 * Math.cos(angle))} ${Math.round(y + 240 * Math.sin(angle))}`;
    });
    return `M${x} ${y}L${from}L${to}z`;
  });
  return `<radialGradient id="rays" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${reach}"><stop stop-color="${light}" stop-opacity=".8"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient><path fill="url(#rays)" d="${path.join('')}"/>`;
}

/** Draws northern lights from the top down to `height`. */
export const aurora = (height: number): string =>
  `<linearGradient id="aurora" x2="1" y2=".3"><stop stop-color="#2f9f8a" stop-opacity=".3"/><stop offset=".45" stop-color="#6fe0a4"/><stop offset=".75" stop-color="#9a6fe0"/><stop offset="1" stop-color="#5a4fb0" stop-opacity=".4"/></linearGradient>
<filter id="soft" x="-20%" y="-40%" width="140%" height="180%"><feGaussianBlur stdDeviation="9"/></filter>
<g transform="scale(1 ${height / 100})" filter="url(#soft)" fill="url(#aurora)"><path opacity=".6" d="M-20 92C50 50 90 96 160 64S270 30 344 10V-20C260 0 220 40 150 36S40 40-20 66z"/><path opacity=".35" d="M-20 50C60 10 110 52 180 20S290 10 344-20H180C120-10 60-10-20 20z"/></g>`;
