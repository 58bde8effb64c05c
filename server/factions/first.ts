import type { Charter } from './halls';

export interface Settled extends Partial<Charter> {
  /** How long it has been there. */
  days: number;
  places?: number;
}

/** How the guilds live that were here before anybody signed in, by their tags. */
export const FIRST: Record<string, Settled> = {
  CROW: {
    days: 412,
    ext_message: 'We feed the crows. Somebody has to.',
    int_message: 'The ladle is gone again. Nobody leaves.',
  },
  GREY: { days: 366, division: 1, ext_message: 'We hunt at dusk. Bring a coat.' },
  HOG: { days: 97, division: 1, auto_invite: 1, ext_message: 'Everybody may come. The sow decides who stays.' },
  FIVE: { days: 730, recruit: 0, ext_message: 'There are five chairs. We have counted them twice.' },
  WALL: { days: 41, places: 1, ext_message: 'One shield is a wall, if nobody pushes.' },
  LEFT: { days: 205, division: 1, privacy: 1, ext_message: 'The right ones know nothing of us.' },
};

/** Who stands by whom. The last one has quarrelled with everybody, those to come included. */
export const FRIENDS = [
  ['CROW', 'FIVE'],
  ['GREY', 'HOG'],
  ['CROW', 'HOG'],
];
export const ENEMY = 'LEFT';
