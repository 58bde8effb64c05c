import type { Path } from '../../framework/names';
import { load, OrrinMobile, Router } from '../application';
import * as screens from '../application/navigation/screens';
import type { HelpType } from './answers';

/** By the server's number for a kind of goal: the request whose answer opens its screen, or what does it. */
const ROADS: Partial<Record<number, Path | ((help?: HelpType) => void)>> = {
  1: 'load_quest/',
  2: 'load_battle_list/',
  3: () => follow(`load_bosses_new/${OrrinMobile.framework.config('boss_default')}`),
  4: () => screens.quests().showMinigame(),
  // A slap.
  5: 'load_battle_list/',
  6: helpOthers,
  7: () => screens.gifts().render(),
  8: () => screens.boosts().render(),
  9: () => screens.lottery().showLottery(),
  // Counter attacks and traps.
  10: 'load_battle_list/',
  11: 'load_battle_list/',
  12: () => screens.home().showFaction(),
  13: () => screens.footer().navClan(),
};

export function goPlay(type: number, help?: HelpType): void {
  const { [type]: road } = ROADS;
  if (typeof road === 'function') road(help);
  else if (road) follow(road);
}

const follow = (path: Path): void => void load(path, Router.redirect);

/** The feed opens with the requests that count. */
const FILTERS: Record<HelpType, string> = { MG_HELP: 'minigame_help', QUEST_HELP: 'quest_help' };

function helpOthers(help?: HelpType): void {
  if (help) OrrinMobile.framework.writeString('social_pref', FILTERS[help]);
  follow('load_social_new/');
}
