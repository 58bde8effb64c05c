import { OrrinMobile } from '../orrin';
import { player } from '../session/player';
import { load } from './opening';
import { openAnswer } from './router-answers';
import { goHome, idPath, pathSegment } from './router-requests';
import * as screens from './screens';

// Functions that take an array get the segments of a link: "boss/raid/77" is ['boss', 'raid', '77'].

export function showRaids(data?: object): void {
  load('load_bosses_new/raid', openAnswer, { data });
}

/** "boss/raid/77" or "boss/raid/77&invite=x9". */
export function joinRaid([, , text = '']: string[]): void {
  const [raid, ...extras] = text.split('&');
  const id = pathSegment(raid);
  if (!id) {
    goHome();
    return;
  }
  const { invite = inviteIn(extras) } = OrrinMobile.framework.getDeepLinkParams() || {};
  if (invite) load(`do_load_raid/${id}`, openAnswer, { data: { invite } });
  else load(`do_load_raid/${id}/`, openAnswer);
}

function inviteIn(extras: string[]): string | undefined {
  const pairs = extras.map((extra) => extra.split('='));
  return pairs.filter(([key]) => key === 'invite').pop()?.[1];
}

/** "boss/view/" with the owner, the boss and the time when it was found. */
export function showBoss([, , owner, boss, start]: string[]): void {
  const path = idPath(boss, owner, start);
  if (!path) {
    goHome();
    return;
  }
  load(`do_load_boss_new/${path}/`, openAnswer);
}

/** Opens a minigame, or the list of them if the link names none. */
export function showMinigame([, , id]: string[]): void {
  if (!idPath(id)) {
    screens.minigames().render();
    return;
  }
  screens.quests().showMinigame();
}

/** Opens the profile of the player in the link, or else the player's own. */
export function showProfile([, , other]: string[]): void {
  const own = idPath(player().get('user_id'));
  if (!own) {
    goHome();
    return;
  }
  const id = idPath(other) ?? own;
  if (id === own) {
    load(`view_profile/${id}`, (answer) => screens.profile().loadProfile(answer));
    return;
  }
  showPlayer(id);
}

/** Opens another player's profile over the current screen. */
export async function showPlayer(id: number | string): Promise<void> {
  const path = idPath(id);
  if (path)
    await load(`view_profile/${path}`, (_, answer) => screens.profileModal().setUser(answer), { expects: 'profile' });
}

/** Opens a guild, or else the player's own. Players without a guild see the list of guilds. */
export function showFaction(faction?: string, data?: object): void {
  const { framework } = OrrinMobile;
  const id = idPath(faction ?? player().get('faction_id'));
  if (id && Number.parseInt(id, 10) !== 0) {
    screens.faction().renderFactionExternal(id, true, false, false, data);
    return;
  }
  const factions = framework.newObject('FactionRouter');
  if (!factions) return;
  factions.init(framework);
  factions.renderFactionList(data);
}

export function showAllies(): void {
  load('load_squad/', (answer) => screens.clan().loadSquad(answer));
}

export function showClan(): void {
  load('load_clan/', (answer) => screens.clan().loadInvite(answer));
}
