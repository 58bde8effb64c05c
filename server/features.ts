import { account } from './account';
import type { Route } from './answers';
import { application } from './application';
import { gatedFeatures } from './gated-features';
import { home } from './home';
import { quests } from './quests';
import { refills } from './refills';
import { screens } from './screens';
import { shell } from './shell';
import { skills } from './skills';
import { tutorial } from './tutorial';

/** Each feature's file answers its own paths. */
export const features: Route[] = [
  account,
  application,
  tutorial,
  home,
  gatedFeatures,
  quests,
  refills,
  skills,
  shell,
  screens,
].flat();

const paths = features.map(({ path }) => path.replace(/:\w+/g, ':').replace(/\/$/, ''));
const double = paths.find((path, index) => paths.indexOf(path) !== index);
if (double) throw new Error(`two features answer ${double}`);
