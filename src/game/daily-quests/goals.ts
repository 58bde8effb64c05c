import type { Path } from '../../framework/names';
import { load, OrrinMobile, Router } from '../application';
import * as screens from '../application/navigation/screens';
import type { HelpType } from './answers';

/** How to open the screen for each type of goal: a request whose answer opens it, or a function. */
const GOAL_SCREENS: Partial<Record<number, Path | ((help?: HelpType) => void)>> = {
  1: 'load_quest/',
  2: 'load_battle_list/',
  3: () => openPath(`load_bosses_new/${OrrinMobile.framework.config('boss_default')}`),
  4: () => screens.quests().showMinigame(),
  // Slapping other players.
  5: 'load_battle_list/',
  6: openHelpRequests,
  7: () => screens.gifts().render(),
  8: () => screens.boosts().render(),
  9: () => screens.lottery().showLottery(),
  // Counter attacks and traps.
  10: 'load_battle_list/',
  11: 'load_battle_list/',
  12: () => screens.home().showFaction(),
  13: () => screens.footer().navClan(),
};

export function openGoal(type: number, help?: HelpType): void {
  const { [type]: target } = GOAL_SCREENS;
  if (typeof target === 'function') target(help);
  else if (target) openPath(target);
}

const openPath = (path: Path): void => void load(path, Router.redirect);

/** Filters of the feed that show the requests which count for the quest. */
const FILTERS: Record<HelpType, string> = { MG_HELP: 'minigame_help', QUEST_HELP: 'quest_help' };

function openHelpRequests(help?: HelpType): void {
  if (help) OrrinMobile.framework.writeString('social_pref', FILTERS[help]);
  openPath('load_social_new/');
}
