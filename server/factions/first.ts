import type { Charter } from './halls';

export interface Settled extends Partial<Charter> {
  /** How long it has been there. */
  days: number;
  places?: number;
  /** What its leader has pinned to the board. */
  pinned?: string;
}

/** How the guilds live that were here before anybody signed in, by their tags. */
export const FIRST: Record<string, Settled> = {
  CROW: {
    days: 412,
    ext_message: 'We feed the crows. Somebody has to.',
    int_message: 'The ladle is gone again. Nobody leaves.',
    pinned: 'The ladle rota hangs by the door. It is not a joke.',
  },
  GREY: { days: 366, division: 1, ext_message: 'We hunt at dusk. Bring a coat.', pinned: 'Whoever howls first cooks.' },
  HOG: {
    days: 97,
    division: 1,
    auto_invite: 1,
    ext_message: 'Everybody may come. The sow decides who stays.',
    pinned: 'Do not feed her after midnight.',
  },
  FIVE: {
    days: 730,
    recruit: 0,
    ext_message: 'There are five chairs. We have counted them twice.',
    pinned: 'The wobbly chair is for guests.',
  },
  WALL: {
    days: 41,
    places: 1,
    ext_message: 'One shield is a wall, if nobody pushes.',
    pinned: 'Note to self: more walls.',
  },
  LEFT: {
    days: 205,
    division: 1,
    privacy: 1,
    ext_message: 'The right ones know nothing of us.',
    pinned: 'Other hand.',
  },
};

/** Who stands by whom. The last one has quarrelled with everybody, those to come included. */
export const FRIENDS = [
  ['CROW', 'FIVE'],
  ['GREY', 'HOG'],
  ['CROW', 'HOG'],
];
export const ENEMY = 'LEFT';
