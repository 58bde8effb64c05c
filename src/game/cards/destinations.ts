import type { Answers, Path } from '../../framework/names';
import { load, Router } from '../application';
import { shop } from '../application/navigation/screens';
import type { InlineCardView } from './inline-card-view';

// Where the buttons of several cards lead. The card closes first.

export const goToQuestList = roadTo('load_quest/');
export const goToBattleList = roadTo('load_battle_list/');
export const goToChallengeList = roadTo('load_minigame_list/all/');

export function goToLand(card: InlineCardView): void {
  card.dismissCard();
  shop().showLand();
}

export function goToAdventure(card: InlineCardView, location: Id, adventure: Id): void {
  card.dismissCard();
  load(`do_location/${location}/quest/${adventure}`, (list) => showAdventure(list, location, adventure));
}

/** Opens a location's list at one of its adventures. */
export function showAdventure(list: Answers['load_quest/'], l_id?: Id, q_id?: Id): void {
  Router.redirect({ ...list, l_id, q_id });
}

type Id = number | string;

function roadTo(path: Path) {
  return (card: InlineCardView): void => {
    card.dismissCard();
    load(path, Router.redirect);
  };
}
