import $ from 'jquery';
import { refuse } from '../../views/notices';
import { notOnlyWords, refusalIn, wordsIn } from '../../views/refusals';
import type { RoutedAnswer } from '../answers';
import { OrrinMobile } from '../orrin';
import { player } from '../session/player';
import * as screens from './screens';

/** Opens the screen that an answer is for. */
export function openAnswer(answer: object | null): void {
  if (typeof answer !== 'object' || answer === null || player().get('is_valid') !== true) {
    // Over the login screen the panel would stay for good.
    if (!OrrinMobile.isCurrentContext('initial_login_view')) OrrinMobile.triggerLoadingFn();
    return;
  }
  $('#login_content').hide();
  const routed = answer as RoutedAnswer;
  const fits = ([mark]: Row) => (typeof mark === 'string' ? routed[mark] : mark(routed));
  const isEmptyList = ([mark]: Row) => typeof mark === 'string' && LISTS.includes(mark) && mark in routed;
  const [, open] = ROWS.find(fits) ?? ROWS.find(isEmptyList) ?? HOME;
  open(answer as never);
  if (routed.scroll_to_object) OrrinMobile.scrollTo(routed.scroll_to_object);
}

/** The key by which an answer is known, or a test, and what opens for it. */
type Row = [
  mark: string | ((answer: RoutedAnswer) => boolean),
  // The mark vouches for the type.
  open: (answer: never) => void,
];

const isHitlist = ({ battle, type }: RoutedAnswer): boolean => Boolean(battle) && type === 'hitlist';
const isRefusal = (answer: RoutedAnswer): boolean =>
  refusalIn(answer, notOnlyWords) !== undefined || Boolean(answer.generic_error && answer.response?.msg);

/** Why a screen doesn't open. An error has a card. */
export function explain(answer: RoutedAnswer | null): void {
  const words = wordsIn(answer);
  if (answer?.generic_error && words) screens.card().render('modal', words);
  else refuse(words);
}

const HOME: Row = ['', (answer) => OrrinMobile.drawHomeScreen(answer)];

/** The server writes an empty one also as null or as an empty text. */
const LISTS = [
  'quests',
  'inventory',
  'offers',
  'land',
  'bosses',
  'battle',
  'rivals',
  'clan',
  'alliance',
  'social',
  'news',
];

/** The first row that fits counts. */
const ROWS: Row[] = [
  ['char_data', (answer) => screens.characters().render(answer)],
  ['quests', (answer) => screens.quests().load(answer)],
  ['inventory', (answer) => screens.shop().loadInventory(answer)],
  ['offers', (answer) => screens.shop().loadOffers(null, answer)],
  ['land', (answer) => screens.shop().loadLand(answer)],
  ['bosses', (answer) => screens.fights().loadBosses(answer)],
  [isHitlist, (answer) => screens.fights().loadHitlist(answer)],
  ['rivals', (answer) => screens.fights().loadRivals(answer)],
  ['counter_attacks', (answer) => screens.fights().loadRivals(answer)],
  ['battle', (answer) => screens.fights().loadFight(answer)],
  ['boss', (answer) => screens.fights().loadBossBattle(answer)],
  ['profile', (answer) => screens.profile().loadProfile(answer)],
  ['arm', (answer) => screens.profile().loadArming(answer)],
  ['clan', (answer) => screens.clan().loadInvite(answer)],
  ['alliance', (answer) => screens.clan().loadSquad(answer)],
  ['top_alliance', (answer) => screens.clan().loadSquad(answer)],
  ['social', (answer) => screens.news().render(answer)],
  ['news', (answer) => screens.news().render(answer)],
  ['rewards', (answer) => screens.goals().render(answer)],
  ['lobby_view_data', () => screens.battleRoyale().loadBattleRoyale()],
  ['lottery_data', (answer) => screens.lottery().launchInit(answer)],
  ['minigames', (answer) => screens.minigames().load(answer)],
  ['feats', (answer) => screens.achievements().render(answer)],
  ['menu', () => screens.more().loadMenu()],
  [isRefusal, explain],
];
