// Backgrounds of clans and profiles.
import { aurora, block, figure, pines, ridge, scene, stars } from './layers';
import { fade, glow } from './light';

/** Draws the fire of a clan. The page places the members around it. */
export const camp = (): string =>
  scene(
    196,
    `${fade('sky', ['#070c13', '#14283a', '#2a3f4a'])}${glow('fire', '#ffa23e')}${glow('heart', '#fff0b0')}${block('url(#sky)', 0, 140)}${stars('camp', 90)}
${ridge('camp', 96, 50, '#1a3040', '#ffffff22')}${pines('camp', 108, '#0b151d')}${block('#141a1c', 108, 88)}<ellipse cx="160" cy="132" rx="176" ry="80" fill="url(#fire)"/>
<ellipse cx="160" cy="130" rx="36" ry="30" fill="url(#heart)" opacity=".8"/>${figure('campfire', 126, 94, 68, '#ffdf8a')}`,
  );

/** Draws the background of the player's own profile. */
export const lights = (): string =>
  scene(
    170,
    `${fade('sky', ['#060a11', '#12304a', '#1d5068'])}${block('url(#sky)', 0, 170)}${stars('lights', 100)}${aurora(120)}
${ridge('lights', 140, 60, '#16364a', '#d5e6f044')}${ridge('lower', 150, 30, '#0f2433')}${pines('lights', 154, '#0a141c')}${block('#0a1218', 154, 16)}`,
  );

/** Draws the background of other players' profiles. */
export const dusk = (): string =>
  scene(
    170,
    `${fade('sky', ['#0a0f18', '#3a1a14', '#8d3b1a'])}${glow('sun', '#ff9a4c', 0.9)}${block('url(#sky)', 0, 170)}<circle cx="160" cy="96" r="130" fill="url(#sun)"/>${stars('dusk', 60)}
${ridge('dusk', 150, 64, '#2a1614')}${pines('dusk', 166, '#120b0c')}`,
  );
