import type { Socket } from 'socket.io';
import { account } from './account';
import type { Route } from './answers';
import { application } from './application';
import { arming } from './arming';
import { bank } from './bank';
import { battlePass } from './battle-pass';
import { battleRoyale, connectToMatch } from './battle-royale';
import { bosses } from './bosses';
import { chat, connectToChat } from './chat';
import { dailyQuests } from './daily-quests';
import { eventBattles } from './event-battles';
import { factions } from './factions';
import { fights } from './fights';
import { gatedFeatures } from './gated-features';
import { goals } from './goals';
import { greetings } from './greetings';
import { home } from './home';
import { leaderboards } from './leaderboards';
import { letters } from './letters';
import { loot } from './loot';
import { lottery } from './lottery';
import { minigames } from './minigames';
import { profiles } from './profiles';
import { quests } from './quests';
import { refills } from './refills';
import { shell } from './shell';
import { shop } from './shop';
import { skills } from './skills';
import { social } from './social';
import { tutorial } from './tutorial';
import type { World } from './world';

/** Paths of all features. Each feature defines its own. */
export const features: Route[] = [
  account,
  application,
  arming,
  bank,
  battlePass,
  battleRoyale,
  bosses,
  chat,
  dailyQuests,
  eventBattles,
  factions,
  fights,
  gatedFeatures,
  goals,
  greetings,
  home,
  leaderboards,
  letters,
  loot,
  lottery,
  minigames,
  profiles,
  quests,
  refills,
  shell,
  shop,
  skills,
  social,
  tutorial,
].flat();

/** Functions that handle new socket connections, by the path of their address. */
export const socketHandlers: Record<string, (socket: Socket, world: World) => void> = {
  '/': connectToChat,
  '/royale': connectToMatch,
};

const answering = features.filter(({ isExtension }) => !isExtension);
const paths = answering.map(({ path }) => path.replace(/:\w+/g, ':').replace(/\/$/, ''));
const duplicate = paths.find((path, index) => paths.indexOf(path) !== index);
if (duplicate) throw new Error(`Two features answer ${duplicate}.`);
const orphan = features.find(
  ({ isExtension, path }) => isExtension && !answering.some((route) => route.path.split(':')[0] === path),
);
if (orphan) throw new Error(`A feature adds fields to ${orphan.path}, but no feature answers that path.`);
