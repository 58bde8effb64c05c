import $ from 'jquery';
import type { NoData } from '../../framework/events';
import { OrrinMobile } from './index';
import * as screens from './router-screens';
import type { ScrollOptions } from './scrolling';

declare module '../../framework/events' {
  interface AppEvents {
    main_display_changed: NoData;
  }
}

/** Of any answer that may open a screen, nothing is known but its keys. */
interface AnyAnswer {
  /** Put in by a caller that wants the new screen scrolled to a place. */
  scroll_to_object?: ScrollOptions | null;
  [key: string]: unknown;
}

/** Opens the screen that an answer is for. */
export function openAnswer(answer: object | null): void {
  const { framework } = OrrinMobile;
  const user = framework.fetchObject('user');
  if (!isRecord(answer) || !user || user.get('is_valid') !== true) {
    // Over the login screen the panel would stay for good.
    if (!OrrinMobile.isCurrentContext('initial_login_view')) OrrinMobile.triggerLoadingFn();
    return;
  }
  $('#login_content').hide();
  for (const [mark, open, context] of ROWS) {
    if (typeof mark === 'string' ? !answer[mark] : !mark(answer)) continue;
    open(answer as never);
    if (context) OrrinMobile.setInlineContext(context);
    break;
  }
  framework.notify('main_display_changed', 'app');
  if (answer.scroll_to_object) OrrinMobile.scrollTo(answer.scroll_to_object);
}

const isRecord = (value: unknown): value is AnyAnswer => typeof value === 'object' && value !== null;

/** The key by which the answer is known, or another test. */
type Mark = string | ((answer: AnyAnswer) => boolean);
/** Whoever marks the answer vouches for its type. */
type Open = (answer: never) => void;

const isHitlist = ({ battle, type }: AnyAnswer): boolean => Boolean(battle) && type === 'hitlist';
const isRefusal = ({ generic_error, response }: AnyAnswer): boolean =>
  Boolean(generic_error) && isRecord(response) && 'msg' in response;

/** What opens for an answer, and the context that is entered then: the first row that fits. */
const ROWS: [mark: Mark, open: Open, context?: string][] = [
  ['char_data', (answer) => screens.characters().render(answer)],
  ['quests', (answer) => screens.quests().load(answer), 'quest_list_view'],
  ['inventory', (answer) => screens.shop().loadInventory(answer), 'inventory_view'],
  ['offers', (answer) => screens.shop().loadOffers(null, answer), 'shop_view'],
  ['land', (answer) => screens.shop().loadLand(answer), 'land_view'],
  ['bosses', (answer) => screens.fights().loadBosses(answer), 'boss_list_view'],
  [isHitlist, (answer) => screens.fights().loadHitlist(answer), 'fight_hitlist_list_view'],
  ['rivals', (answer) => screens.fights().loadRivals(answer), 'fight_rival_list_view'],
  ['counter_attacks', (answer) => screens.fights().loadRivals(answer), 'fight_rival_list_view'],
  ['battle', (answer) => screens.fights().loadFight(answer), 'fight_list_view'],
  ['boss', (answer) => screens.fights().loadBossBattle(answer)],
  ['profile', (answer) => screens.profile().loadProfile(answer)],
  ['arm', (answer) => screens.profile().loadArming(answer)],
  ['clan', (answer) => screens.clan().loadInvite(answer), 'squad_view'],
  ['alliance', (answer) => screens.clan().loadSquad(answer), 'squad_view'],
  ['top_alliance', (answer) => screens.clan().loadSquad(answer), 'squad_view'],
  ['social', (answer) => screens.news().render(answer), 'news_view'],
  ['news', (answer) => screens.news().render(answer), 'news_view'],
  ['rewards', (answer) => screens.goals().render(answer), 'goals_view'],
  ['lobby_view_data', () => screens.battleRoyale().loadBattleRoyale()],
  ['lottery_data', (answer) => screens.lottery().launchInit(answer), 'lottery_view'],
  ['minigames', (answer) => screens.minigames().load(answer), 'mini_game_list_view'],
  ['feats', (answer) => screens.achievements().render(answer)],
  ['menu', () => screens.more().loadMenu(), 'menu_view'],
  [isRefusal, ({ response }: { response: { msg: string } }) => screens.card().render('modal', response.msg)],
  [() => true, (answer) => screens.home().render(answer), 'home_view'],
];
