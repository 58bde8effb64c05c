// Guild records for the client.
import type { GuildAnswer, GuildRow, HomeGuild } from '../../src/game/factions/answers';
import type { Member as MemberRecord, MembersAnswer } from '../../src/game/factions/members/answers';
import type { GuildQuests, GuildQuest as QuestRecord } from '../../src/game/factions/profile/answers';
import { PICTURES } from '../hosts/addresses';
import type { World } from '../world';
import { now, secondsLeftIn, WEEK } from '../world/clock';
import type { Guild } from '../world/guilds';
import { mergeAnswers } from '../world/merge';
import type { Player } from '../world/player';
import { isOnline } from '../world/presence';
import { canManage, detailsOf } from './details';
import { ENEMY_OF_ALL, FRIENDLY_GUILDS } from './first';
import { requestsOf } from './joining';
import { countUnread } from './news';
import { MAX_DAILY_POINTS, MAX_SEASON_POINTS, pointsOf, pointsOfGuild, rankOf } from './points';
import { type GuildQuest, isDone, progressOf, questsOf } from './quests';

type ProfilePart = (guild: Guild, player: Player, world: World) => Partial<GuildAnswer>;
const parts: ProfilePart[] = [];

/** Adds a feature's fields to every guild profile: addToProfile((guild) => ({ war_data: warOf(guild) })). */
export const addToProfile = (part: ProfilePart): void => void parts.push(part);

type MemberPart = (member: Player, world: World) => Partial<MemberRecord>;
const memberParts: MemberPart[] = [];
/** Adds a feature's fields to every entry in a guild's list of members. */
export const addToMembers = (part: MemberPart): void => void memberParts.push(part);

export const divisionOf = (guild: Guild): string => (detailsOf(guild).settings.division === 1 ? 'Raiders' : 'Settlers');

export const rowOf = (guild: Guild): GuildRow => ({
  id: guild.id,
  f_id: guild.id,
  tag: guild.tag,
  name: guild.name,
  flag: guild.flag,
  size: guild.members.size,
  division: divisionOf(guild),
});

export function homeGuild(world: World, player: Player): HomeGuild {
  const { guild } = player;
  if (!guild) return { in_faction: false, requests: requestsOf(world, player).map(rowOf) };
  const isBusy = questsOf(world, guild).some((quest) => !isDone(quest));
  return {
    in_faction: true,
    faction_id: guild.id,
    faction_name: guild.name,
    faction_tag: guild.tag,
    ...(isBusy && { faction_quest_active: true }),
  };
}

export function profileOf(world: World, player: Player, guild: Guild): GuildAnswer {
  const { id, name, tag, flag, leader, members } = guild;
  const { settings, capacity, applicants, since } = detailsOf(guild);
  const points = pointsOfGuild(world, guild);
  const [day, season] = [members.size * MAX_DAILY_POINTS, members.size * MAX_SEASON_POINTS];
  const isMember = player.guild === guild;
  const profile: GuildAnswer = {
    f_id: id,
    name,
    tag,
    flag,
    ext_msg: settings.ext_message,
    ...(isMember && { int_msg: settings.int_message, faction_alerts: countUnread(player) }),
    capacity: `${members.size} / ${capacity}`,
    is_in_faction: isMember,
    recruiting: settings.recruit,
    can_request_join: !applicants.has(player),
    auto_invite: settings.auto_invite === 1,
    leader: leader.name,
    leader_id: leader.id,
    leader_src: leader.picture,
    div: divisionOf(guild),
    is_civil_war: settings.civil_war === 1,
    faction_rank: rankOf(world, guild),
    day_pts: points.today,
    max_day_pts: day,
    day_percent: percent(points.today, day),
    alltime_pts: points.allTime,
    season_pts: points.season,
    max_season_pts: season,
    season_percent: percent(points.season, season),
    awards: awardsOf(world, guild),
    age: new Date(since * 1000).toLocaleDateString('en', { dateStyle: 'medium', timeZone: 'UTC' }),
    ...(isMember && { faction_quest: questRecords(world, player, guild) }),
  };
  return mergeAnswers(profile, ...parts.map((part) => part(guild, player, world)));
}

const percent = (part: number, whole: number): number => Math.floor((100 * part) / whole);

/** Returns an award for each half year that the guild has existed. Its metal depends on the guild's rank. */
function awardsOf(world: World, guild: Guild): GuildAnswer['awards'] {
  const count = Math.floor((now() - detailsOf(guild).since) / (26 * WEEK));
  const metal = ['gold', 'steel', 'copper'][rankOf(world, guild) - 1] ?? 'bone';
  return count ? [{ path: `skarn_vald/awards/${metal}_laurels.png`, count }] : [];
}

function questRecords(world: World, player: Player, guild: Guild): GuildQuests {
  const quests = questsOf(world, guild);
  const done = quests.filter(isDone);
  return {
    event_info: {
      faction_id: guild.id,
      time_left: secondsLeftIn(WEEK),
      event_active: done.length < quests.length,
      complete_quests: done.length,
      total_quests: quests.length,
    },
    quests: quests.map((quest, index) => questRecord(player, quest, index, index > done.length)),
  };
}

function questRecord(player: Player, quest: GuildQuest, index: number, locked: boolean): QuestRecord {
  const { title, desc, goal, helpers } = quest;
  const done = progressOf(quest);
  return {
    id: index + 1,
    num: index + 1,
    title,
    desc,
    state: locked ? 'locked' : isDone(quest) ? 'complete' : 'active',
    progress: done,
    goal,
    percent: percent(done, goal),
    locked,
    my_actions: helpers.get(player) ?? 0,
    is_assisting: !isDone(quest) && helpers.has(player),
    has_contrib: helpers.size > 0,
    contrib_members: helpers.size,
    contrib: [...helpers]
      .sort(([, one], [, other]) => other - one)
      .map(([{ id, name, picture }, count]) => ({
        contrib_id: id,
        contrib_name: name,
        contrib_img: picture,
        contrib_count: count,
        contrib_percent: percent(count, goal),
      })),
    rewards: rewardsFor([quest]),
  };
}

export function rewardsFor(quests: GuildQuest[]): NonNullable<QuestRecord['rewards']> {
  const sum = (kind: 'coins' | 'chests') => quests.reduce((total, quest) => total + quest[kind], 0);
  return [
    { title: 'Coins', qty: sum('coins'), image: `${PICTURES}coins.png` },
    { title: 'Loot Chest', qty: sum('chests'), image: `${PICTURES}loot/wooden_chest.png` },
  ].filter(({ qty }) => qty);
}

export function membersOf(world: World, player: Player, guild: Guild): MembersAnswer {
  const { id, tag, name, flag, leader } = guild;
  const { capacity, settings } = detailsOf(guild);
  const all = [...guild.members].filter((member) => member !== leader);
  const records = (rule: boolean) =>
    all.filter((member) => canManage(guild, member) === rule).map((member) => memberRecord(world, member));
  const [friends, enemies] = connectionsOf(world, guild);
  const isHidden = settings.privacy === 1 && player.guild !== guild;
  return {
    f_id: id,
    tag,
    name,
    flag,
    ...(!isHidden && {
      members: { leader: memberRecord(world, leader), officers: records(true), members: records(false) },
    }),
    count: guild.members.size,
    max: capacity,
    daily_max: MAX_DAILY_POINTS,
    friends: friends.map(connection),
    enemies: enemies.map(connection),
    con_flags: Object.fromEntries([...friends, ...enemies].map((other) => [other.id, other.flag])),
  };
}

function memberRecord(world: World, member: Player): MemberRecord {
  const { today, season } = pointsOf(world, member);
  return {
    u_id: member.id,
    name: member.name,
    src: member.picture,
    status: member.health.value() > 0 ? 'health' : 'dead',
    online_status: isOnline(member) ? 'online' : 'offline',
    daily: today,
    season,
    season_max: MAX_SEASON_POINTS,
    ...Object.assign({}, ...memberParts.map((part) => part(member, world))),
  };
}

const connection = ({ id, tag }: Guild) => ({ id, tag });

/** Returns the guild's friends and its enemies. */
export function connectionsOf({ guilds }: World, { tag }: Guild): [Guild[], Guild[]] {
  const all = [...guilds.values()].filter((other) => other.tag !== tag);
  const isFriend = (other: Guild) => FRIENDLY_GUILDS.some((pair) => pair.includes(tag) && pair.includes(other.tag));
  const isEnemy = (other: Guild) => tag === ENEMY_OF_ALL || other.tag === ENEMY_OF_ALL;
  return [all.filter(isFriend), all.filter(isEnemy)];
}
