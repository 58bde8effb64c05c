import { fade, glow, glowFor, metalFor } from './light';

/** A lit edge and a soft shadow. Both use the same blur, since lists show thirty of these pictures. */
const CAST = `<filter id="cast" x="-4%" y="-4%" width="108%" height="112%" color-interpolation-filters="sRGB">
<feGaussianBlur in="SourceAlpha" stdDeviation="6" result="soft"/>
<feSpecularLighting surfaceScale="9" specularExponent="30" lighting-color="#fff"><feDistantLight azimuth="-105" elevation="40"/></feSpecularLighting>
<feComposite in2="SourceAlpha" operator="in" result="edge"/><feOffset in="soft" dy="11"/>
<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/><feMergeNode in="edge"/></feMerge></filter>`;

export const cast = (shape: string, metal: string[]): string =>
  `${CAST}${fade('metal', metal)}<path fill="url(#metal)" filter="url(#cast)" d="${shape}"/>`;

const square = (inner: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-42 -38 596 596" width="256" height="256">${inner}</svg>`;

export const thing = (shape: string, words: string[]): string => square(cast(shape, metalFor(words)));

export const face = (shape: string, words: string[]): string => square(portrait(shape, words));

/** Draws a face on an opaque background, since avatars cover another picture. */
export const avatar = (shape: string, words: string[]): string =>
  square(`<circle cx="256" cy="260" r="290" fill="#141d27"/>${portrait(shape, words)}`);

function portrait(shape: string, words: string[]): string {
  const light = glowFor(words);
  return `${glow('glow', light, 0.9)}<circle cx="256" cy="260" r="298" fill="url(#glow)"/>
<path transform="translate(-8 -3)" fill="${light}" d="${shape}"/>${cast(shape, metalFor(['bone']))}`;
}

/** Draws a ring with four studs. Its icon isn't shown. */
export function border(_shape: string, words: string[]): string {
  const ring = (colour: string, width: number) =>
    `<circle cx="256" cy="260" r="270" fill="none" stroke="${colour}" stroke-width="${width}"/>`;
  const stud = (turn: number) =>
    `<path fill="url(#rim)" transform="rotate(${turn} 256 260)" d="M256 -36l28 26-28 26-28-26z"/>`;
  const studs = [0, 90, 180, 270].map(stud).join('');
  return square(`${fade('rim', metalFor(words))}${ring('#0a0e13', 34)}${ring('url(#rim)', 22)}${studs}`);
}
