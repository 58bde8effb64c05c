import type { GuildSettings } from './details';

export interface FirstGuild extends Partial<GuildSettings> {
  /** Age of the guild in days. */
  days: number;
  capacity?: number;
  /** Message from the leader that stays at the top of the board. */
  pinned?: string;
}

/** Details of the neighbours' guilds, by tag. */
export const FIRST_GUILD_DETAILS: Record<string, FirstGuild> = {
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
    capacity: 1,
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

/** Tags of guilds that are friends. */
export const FRIENDLY_GUILDS = [
  ['CROW', 'FIVE'],
  ['GREY', 'HOG'],
  ['CROW', 'HOG'],
];
/** Tag of the guild that is an enemy of all others, including those that players create. */
export const ENEMY_OF_ALL = 'LEFT';
