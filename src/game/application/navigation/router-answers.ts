import $ from 'jquery';
import { showRefusal } from '../../views/notices';
import { hasMoreThanMessage, messageIn, refusalIn } from '../../views/refusals';
import type { RoutedAnswer } from '../answers';
import { OrrinMobile } from '../orrin';
import { player } from '../session/player';
import * as screens from './screens';

/** Opens the screen that an answer is for. */
export function openAnswer(answer: object | null): void {
  if (typeof answer !== 'object' || answer === null || !player().isSignedIn()) {
    // Nothing would hide the loading panel again on the login screen.
    if (!OrrinMobile.isCurrentContext('initial_login_view')) OrrinMobile.triggerLoadingFn();
    return;
  }
  $('#login_content').hide();
  const routed = answer as RoutedAnswer;
  const fits = ([mark]: Route) => (typeof mark === 'string' ? routed[mark] : mark(routed));
  const isEmptyList = ([, , listKey]: Route) => listKey !== undefined && listKey in routed;
  const [, open] = ROUTES.find(fits) ?? ROUTES.find(isEmptyList) ?? HOME;
  open(answer as never);
  if (routed.scroll_to_object) OrrinMobile.scrollTo(routed.scroll_to_object);
}

type Route = [
  /**
   * Name of the field that identifies the answer, or a function that checks the whole answer. A field that is 0, null
   * or an empty text doesn't count.
   */
  mark: string | ((answer: RoutedAnswer) => boolean),
  /** Opens the screen. The first element of the tuple guarantees the type of the answer. */
  open: (answer: never) => void,
  /** Set if the field holds a list, which the server also writes as null or an empty text when it is empty. */
  listKey?: string,
];

const list = (key: string, open: Route[1]): Route => [key, open, key];

const isHitlist = ({ battle, type }: RoutedAnswer): boolean => Boolean(battle) && type === 'hitlist';
const isRefusal = (answer: RoutedAnswer): boolean =>
  refusalIn(answer, hasMoreThanMessage) !== undefined || Boolean(answer.generic_error && answer.response?.msg);

/** Shows why a screen doesn't open: errors on a card, refusals in the red notice. */
export function showAnswerRefusal(answer: RoutedAnswer | null): void {
  const message = messageIn(answer);
  if (answer?.generic_error && message) screens.card().render('modal', message);
  else showRefusal(message);
}

const HOME: Route = ['', (answer) => OrrinMobile.drawHomeScreen(answer)];

/** The first match wins. Empty lists only count if nothing else matches. */
const ROUTES: Route[] = [
  ['char_data', (answer) => screens.characters().render(answer)],
  list('quests', (answer) => screens.quests().load(answer)),
  list('inventory', (answer) => screens.shop().loadInventory(answer)),
  list('offers', (answer) => screens.shop().loadOffers(null, answer)),
  list('land', (answer) => screens.shop().loadLand(answer)),
  list('bosses', (answer) => screens.fights().loadBosses(answer)),
  [isHitlist, (answer) => screens.fights().loadHitlist(answer)],
  list('rivals', (answer) => screens.fights().loadRivals(answer)),
  ['counter_attacks', (answer) => screens.fights().loadRivals(answer)],
  list('battle', (answer) => screens.fights().loadFight(answer)),
  ['boss', (answer) => screens.fights().loadBossBattle(answer)],
  ['profile', (answer) => screens.profile().loadProfile(answer)],
  ['arm', (answer) => screens.profile().loadArming(answer)],
  list('clan', (answer) => screens.clan().loadInvite(answer)),
  list('alliance', (answer) => screens.clan().loadSquad(answer)),
  ['top_alliance', (answer) => screens.clan().loadSquad(answer)],
  list('social', (answer) => screens.news().render(answer)),
  list('news', (answer) => screens.news().render(answer)),
  ['rewards', (answer) => screens.goals().render(answer)],
  ['lobby_view_data', () => screens.battleRoyale().loadBattleRoyale()],
  ['lottery_data', (answer) => screens.lottery().launchInit(answer)],
  ['minigames', (answer) => screens.minigames().load(answer)],
  ['feats', (answer) => screens.achievements().render(answer)],
  ['menu', () => screens.more().loadMenu()],
  [isRefusal, showAnswerRefusal],
];
