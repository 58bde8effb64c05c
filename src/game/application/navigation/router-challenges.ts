import type { Path } from '../../../framework/names';
import { OrrinMobile } from '../orrin';
import { load } from './opening';
import { openAnswer } from './router-answers';
import * as screens from './screens';
import type { ScrollOptions } from './scrolling';

/** Opens the screen where the player can work on a challenge of the battle pass. */
export function openChallenge(type: string): void {
  const { [type]: target = 'load_home_new/' } = CHALLENGES;
  if (typeof target === 'function') target();
  else request(target);
}

function request(path: Path, scroll_to_object?: ScrollOptions): void {
  load(path, (answer) => openAnswer({ ...answer, scroll_to_object }), { ignore_lock: false });
}

/** Returns a function that opens the feed on the given tab. */
const feedOn = (tab: string) => (): void => {
  OrrinMobile.framework.writeString('social_pref', tab);
  request('load_social_new/');
};

const playBattleRoyale = (): void => void screens.battleRoyale().loadBattleRoyale();

const ALLIES: ScrollOptions = { scroll_id: '#page_wrapper', target_id: '#bb_profile_contracts' };

/** The request whose answer opens the screen, or a function that does. Unknown challenges lead to the home screen. */
const CHALLENGES: Partial<Record<string, Path | (() => void)>> = {
  TYPE_FIGHT: 'load_battle_list/',
  TYPE_FIGHT_WIN: 'load_battle_list/',
  TYPE_REFILL_STAMINA: 'load_battle_list/',
  TYPE_PUNCH: 'load_battle_list/',
  TYPE_AMBUSH: 'load_battle_list/',
  TYPE_RIG: 'load_battle_list/',
  TYPE_HITLIST: 'load_hitlist/',
  TYPE_HELP_COOP_BOSS: 'load_bosses_new/coop',
  TYPE_BOSS_COOP_KILL: 'load_bosses_new/coop',
  TYPE_RAID_BOSS_COLLECT: 'load_bosses_new/raid',
  TYPE_ATTACK_WORLD_BOSS: 'load_bosses_new/world',

  TYPE_BR_TOP_1: playBattleRoyale,
  TYPE_BR_TOP_5: playBattleRoyale,
  TYPE_BR_TOP_10: playBattleRoyale,
  TYPE_BR_TOP_25: playBattleRoyale,
  TYPE_BR_TOP_50: playBattleRoyale,
  TYPE_BR_KILL: playBattleRoyale,
  TYPE_BR_PINATA_KILL: playBattleRoyale,

  TYPE_JOB_TOP_LOCATION: 'load_quest/1',
  TYPE_REFILL_ENERGY: 'load_quest/',
  TYPE_LEVEL_UP: 'load_quest/',
  TYPE_LOTTERY_PRIZE: () => screens.lottery().showLottery(),
  TYPE_MG_COMPLETE: 'load_minigame_list/all',
  TYPE_MG_CALENDAR_COMPLETE: 'load_minigame_list/all',

  TYPE_HELP_JOBS: feedOn('quest_help'),
  TYPE_HELP_KEYS: feedOn('minigame_help'),
  TYPE_HELP_SHOTS: feedOn('minigame_help'),
  TYPE_GENERALS_INVITE: 'load_clan/',
  TYPE_FILL_ELITE_ALLIES: () => request('load_profile_view/profile', ALLIES),
  TYPE_GIFTS_SEND: () => screens.gifts().render(),
  TYPE_BOOST_SEND: () => screens.boosts().render(),
  TYPE_BOOST_USE: () => screens.boosts().render(),

  TYPE_DAILY_GP_COMPLETE: () => screens.goals().showGPModal(),
  TYPE_ACHIEVEMENT: 'load_achievements/',
  TYPE_COLLECT_DAILY_REWARD: 'get_goals_data/',
};
