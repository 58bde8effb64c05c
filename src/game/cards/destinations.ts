import type { Answers, Path } from '../../framework/names';
import { load, Router } from '../application';
import { shop } from '../application/navigation/screens';
import type { InlineCardView } from './inline-card-view';

// Screens that the buttons of several cards open. Each function closes the card first.

export const goToQuestList = closeAndLoad('load_quest/');
export const goToBattleList = closeAndLoad('load_battle_list/');
export const goToChallengeList = closeAndLoad('load_minigame_list/all/');

export function goToLand(card: InlineCardView): void {
  card.dismissCard();
  shop().showLand();
}

export function goToAdventure(card: InlineCardView, location: Id, adventure: Id): void {
  card.dismissCard();
  load(`do_location/${location}/quest/${adventure}`, (list) => showAdventure(list, location, adventure));
}

/** Shows a location's list of adventures, scrolled to one of them. */
export function showAdventure(list: Answers['load_quest/'], l_id?: Id, q_id?: Id): void {
  Router.redirect({ ...list, l_id, q_id });
}

type Id = number | string;

function closeAndLoad(path: Path) {
  return (card: InlineCardView): void => {
    card.dismissCard();
    load(path, Router.redirect);
  };
}
