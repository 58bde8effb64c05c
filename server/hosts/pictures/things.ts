import { fade, glow, glowFor, metalFor } from './light';

/** An edge lit from above, and a soft shadow. */
const CAST = `<filter id="cast" x="-10%" y="-10%" width="120%" height="125%" color-interpolation-filters="sRGB">
<feGaussianBlur in="SourceAlpha" stdDeviation="5"/>
<feSpecularLighting surfaceScale="8" specularExponent="30" lighting-color="#fff"><feDistantLight azimuth="-105" elevation="40"/></feSpecularLighting>
<feComposite in2="SourceAlpha" operator="in"/><feMerge result="lit"><feMergeNode in="SourceGraphic"/><feMergeNode/></feMerge>
<feDropShadow in="lit" dy="12" stdDeviation="9" flood-opacity=".6"/></filter>`;

export const cast = (shape: string, metal: string[]): string =>
  `${CAST}${fade('metal', metal)}<path fill="url(#metal)" filter="url(#cast)" d="${shape}"/>`;

const square = (inner: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-42 -38 596 596" width="256" height="256">${inner}</svg>`;

export const thing = (shape: string, words: string[]): string => square(cast(shape, metalFor(words)));

export function face(shape: string, words: string[]): string {
  const light = glowFor(words);
  return square(
    `${glow('glow', light, 0.9)}<circle cx="256" cy="260" r="298" fill="url(#glow)"/>
<path transform="translate(-8 -3)" fill="${light}" d="${shape}"/>${cast(shape, metalFor(['bone']))}`,
  );
}
