import { openCampaign, openReward } from './router-campaigns';
import { helpFight, helpMinigame, helpPunch, helpQuest, helpRecruit } from './router-help';
import { goHome } from './router-requests';
import {
  joinRaid,
  showAllies,
  showBoss,
  showClan,
  showFaction,
  showMinigame,
  showProfile,
  showRaids,
} from './router-shortcuts';
import * as screens from './screens';

/** Follows a link. It gets the segments and the parameters of the link. */
export type LinkHandler = (segments: string[], params: Record<string, unknown>) => void;

const doNothing = (): void => {};

/** Handlers by the first two segments of the link. An entry that ends in "/" matches any second segment. */
const LINK_HANDLERS: Record<string, LinkHandler | undefined> = {
  'boss/raid': joinRaid,
  'boss/view': showBoss,
  'boss/': doNothing,
  'battle/bounty': () => screens.fights().showHitlist(),
  'battle/help_attack': helpFight,
  'battle/': () => screens.fights().showFight(),
  'raid/': () => showRaids(),
  'quests/request_help': helpQuest,
  // The game shares links of this form.
  'quests/help': helpQuest,
  'quests/': doNothing,
  'minigame/help_friend': helpMinigame,
  'minigame/': showMinigame,
  'profile/recruit': helpRecruit,
  'profile/': showProfile,
  'faction/': ([, , id]) => showFaction(id),
  'factions/': ([, , id]) => showFaction(id),
  'dailyquest/': () => screens.shop().showDailyQuests(),
  'campaignrewards/': openCampaign,
  'reward/': openReward,
  'rewards/': openReward,
  'war/': () => screens.factionWars().render(),
  'arena/': () => screens.arena().render(),
  'battleroyale/': () => screens.battleRoyale().loadBattleRoyale(),
  'home/inbox': () => goHome(undefined, () => screens.menu().menuMessages()),
  'home/alerts': () => screens.alerts().render(),
  'home/': () => goHome(),
  'alliances/allies_view': showAllies,
  'alliances/': showClan,
  'gift/received': () => screens.alerts().render(),
  'gift/': () => screens.gifts().render(),
  'play/punch': helpPunch,
  'play/': doNothing,
};

/** Returns the handler of a link. Unknown links open the home screen. */
export const linkHandlerOf = ([first = '', second = '']: string[]): LinkHandler =>
  LINK_HANDLERS[`${first}/${second}`] ?? LINK_HANDLERS[`${first}/`] ?? (() => goHome());
