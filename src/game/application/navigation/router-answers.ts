import $ from 'jquery';
import type { NoData } from '../../../framework/events';
import type { RoutedAnswer } from '../answers';
import { OrrinMobile } from '../index';
import type { Context } from './contexts';
import * as screens from './screens';

declare module '../../../framework/events' {
  interface AppEvents {
    main_display_changed: NoData;
  }
}

/** Opens the screen that an answer is for. */
export function openAnswer(answer: object | null): void {
  const { framework } = OrrinMobile;
  const user = framework.fetchObject('user');
  if (typeof answer !== 'object' || answer === null || !user || user.get('is_valid') !== true) {
    // Over the login screen the panel would stay for good.
    if (!OrrinMobile.isCurrentContext('initial_login_view')) OrrinMobile.triggerLoadingFn();
    return;
  }
  $('#login_content').hide();
  const routed = answer as RoutedAnswer;
  const fits = ([mark]: Row) => (typeof mark === 'string' ? routed[mark] : mark(routed));
  const [, open, context] = ROWS.find(fits) ?? HOME;
  open(answer as never);
  if (context) OrrinMobile.setInlineContext(context);
  framework.notify('main_display_changed', 'app');
  if (routed.scroll_to_object) OrrinMobile.scrollTo(routed.scroll_to_object);
}

/** The key by which an answer is known, or a test; what opens for it; the context that is entered then. */
type Row = [
  mark: string | ((answer: RoutedAnswer) => boolean),
  // The mark vouches for the type.
  open: (answer: never) => void,
  context?: Context,
];

const isHitlist = ({ battle, type }: RoutedAnswer): boolean => Boolean(battle) && type === 'hitlist';
const isRefusal = ({ generic_error, response }: RoutedAnswer): boolean =>
  Boolean(generic_error) && response?.msg !== undefined;

const HOME: Row = ['', (answer) => screens.home().render(answer), 'home_view'];

/** The first row that fits counts. */
const ROWS: Row[] = [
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
];
