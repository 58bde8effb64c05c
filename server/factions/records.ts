// Guilds as the client draws them.
import type { GuildAnswer, GuildRow, HomeGuild } from '../../src/game/factions/answers';
import type { Member as MemberRecord, MembersAnswer } from '../../src/game/factions/members/answers';
import type { GuildQuests, GuildQuest as QuestRecord } from '../../src/game/factions/profile/answers';
import { PICTURES } from '../hosts/addresses';
import type { World } from '../world';
import { now, until, WEEK } from '../world/clock';
import type { Guild } from '../world/guilds';
import { join } from '../world/join';
import type { Player } from '../world/player';
import { isHere } from '../world/presence';
import { ENEMY, FRIENDS } from './first';
import { hallOf, rules } from './halls';
import { requestsOf } from './joining';
import { unread } from './news';
import { MOST_A_DAY, MOST_A_SEASON, pointsOf, pointsOfGuild, rankOf } from './points';
import { doneOf, type GuildQuest, isDone, questsOf } from './quests';

type ProfilePart = (guild: Guild, player: Player, world: World) => Partial<GuildAnswer>;
const parts: ProfilePart[] = [];

/** What another feature tells on a guild's profile: addToProfile((guild) => ({ war_data: warOf(guild) })). */
export const addToProfile = (part: ProfilePart): void => void parts.push(part);

type MemberPart = (member: Player, world: World) => Partial<MemberRecord>;
const memberParts: MemberPart[] = [];
/** The same about each member in its list. */
export const addToMembers = (part: MemberPart): void => void memberParts.push(part);

export const divisionOf = (guild: Guild): string => (hallOf(guild).charter.division === 1 ? 'Raiders' : 'Settlers');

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
  const { charter, places, applicants, since } = hallOf(guild);
  const points = pointsOfGuild(world, guild);
  const [day, season] = [members.size * MOST_A_DAY, members.size * MOST_A_SEASON];
  const isMember = player.guild === guild;
  const profile: GuildAnswer = {
    f_id: id,
    name,
    tag,
    flag,
    ext_msg: charter.ext_message,
    ...(isMember && { int_msg: charter.int_message, faction_alerts: unread(player) }),
    capacity: `${members.size} / ${places}`,
    is_in_faction: isMember,
    recruiting: charter.recruit,
    can_request_join: !applicants.has(player),
    auto_invite: charter.auto_invite === 1,
    leader: leader.name,
    leader_id: leader.id,
    leader_src: leader.picture,
    div: divisionOf(guild),
    is_civil_war: charter.civil_war === 1,
    faction_rank: rankOf(world, guild),
    day_pts: points.today,
    max_day_pts: day,
    day_percent: percent(points.today, day),
    alltime_pts: points.ever,
    season_pts: points.season,
    max_season_pts: season,
    season_percent: percent(points.season, season),
    awards: awardsOf(world, guild),
    age: new Date(since * 1000).toLocaleDateString('en', { dateStyle: 'medium', timeZone: 'UTC' }),
    ...(isMember && { faction_quest: questRecords(world, player, guild) }),
  };
  return join(profile, ...parts.map((part) => part(guild, player, world)));
}

const percent = (part: number, whole: number): number => Math.floor((100 * part) / whole);

/** One for each half year, of the metal of its rank. */
function awardsOf(world: World, guild: Guild): GuildAnswer['awards'] {
  const count = Math.floor((now() - hallOf(guild).since) / (26 * WEEK));
  const metal = ['gold', 'steel', 'copper'][rankOf(world, guild) - 1] ?? 'bone';
  return count ? [{ path: `skarn_vald/awards/${metal}_laurels.png`, count }] : [];
}

function questRecords(world: World, player: Player, guild: Guild): GuildQuests {
  const quests = questsOf(world, guild);
  const done = quests.filter(isDone);
  return {
    event_info: {
      faction_id: guild.id,
      time_left: until(WEEK),
      event_active: done.length < quests.length,
      complete_quests: done.length,
      total_quests: quests.length,
    },
    quests: quests.map((quest, index) => questRecord(player, quest, index, index > done.length)),
  };
}

function questRecord(player: Player, quest: GuildQuest, index: number, locked: boolean): QuestRecord {
  const { title, desc, goal, helpers } = quest;
  const done = doneOf(quest);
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
  const { places, charter } = hallOf(guild);
  const all = [...guild.members].filter((member) => member !== leader);
  const records = (rule: boolean) =>
    all.filter((member) => rules(guild, member) === rule).map((member) => memberRecord(world, member));
  const [friends, enemies] = connectionsOf(world, guild);
  const isHidden = charter.privacy === 1 && player.guild !== guild;
  return {
    f_id: id,
    tag,
    name,
    flag,
    ...(!isHidden && {
      members: { leader: memberRecord(world, leader), officers: records(true), members: records(false) },
    }),
    count: guild.members.size,
    max: places,
    daily_max: MOST_A_DAY,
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
    online_status: isHere(member) ? 'online' : 'offline',
    daily: today,
    season,
    season_max: MOST_A_SEASON,
    ...Object.assign({}, ...memberParts.map((part) => part(member, world))),
  };
}

const connection = ({ id, tag }: Guild) => ({ id, tag });

/** Friends, then enemies. */
export function connectionsOf({ guilds }: World, { tag }: Guild): [Guild[], Guild[]] {
  const all = [...guilds.values()].filter((other) => other.tag !== tag);
  const isFriend = (other: Guild) => FRIENDS.some((pair) => pair.includes(tag) && pair.includes(other.tag));
  const isEnemy = (other: Guild) => tag === ENEMY || other.tag === ENEMY;
  return [all.filter(isFriend), all.filter(isEnemy)];
}
