// Three quests a week that the members' adventures count for, one after the other.
import { keep, type World } from '../world';
import { every, HOUR, keepFor, now, WEEK } from '../world/clock';
import { whenDone } from '../world/deeds';
import type { Guild } from '../world/guilds';
import { addToRecord, type Player } from '../world/player';
import { tell } from './news';

interface Task {
  title: string;
  desc: string;
  /** Adventures. */
  goal: number;
  coins: number;
  chests: number;
}

const TASKS: Task[] = [
  { title: 'Feed the Hall', desc: 'Each adventure brings something home.', goal: 30, coins: 500, chests: 0 },
  { title: 'Raise a Roof', desc: 'Each adventure brings a plank.', goal: 60, coins: 1200, chests: 1 },
  { title: 'Be Sung About', desc: 'Adventures rhyme, if there are enough of them.', goal: 100, coins: 2500, chests: 2 },
];

/** How long a neighbour rests between two adventures. */
const REST = 3 * HOUR;

export interface GuildQuest extends Task {
  /** How many each member has had. */
  readonly helpers: Map<Player, number>;
}

const weekly = keepFor(WEEK, (_guild: Guild): GuildQuest[] => TASKS.map((task) => ({ ...task, helpers: new Map() })));
const outings = every(REST);
/** Whoever is in a guild from the beginning has been busy since the week began. */
const restsSince = keep((_neighbour: Player) => ({ since: now() - (now() % WEEK) }));
/** What each player has still to be paid for. */
export const unpaid = keep((_player: Player): GuildQuest[] => []);

export const doneOf = ({ helpers, goal }: GuildQuest): number =>
  Math.min(
    goal,
    [...helpers.values()].reduce((sum, count) => sum + count, 0),
  );
export const isDone = (quest: GuildQuest): boolean => doneOf(quest) >= quest.goal;

/** With what neighbours have done since somebody last looked. */
export function questsOf(world: World, guild: Guild): GuildQuest[] {
  const most = Math.floor((now() % WEEK) / REST);
  for (const neighbour of world.neighbours) {
    // Those of who is in no guild are lost.
    const times = Math.min(most, outings(restsSince(neighbour)));
    if (neighbour.guild) help(neighbour.guild, neighbour, times);
  }
  return weekly(guild);
}

export const runningIn = (guild: Guild): GuildQuest | undefined => weekly(guild).find((quest) => !isDone(quest));

function help(guild: Guild, player: Player, times: number): void {
  for (let i = 0; i < times; i++) {
    const quest = runningIn(guild);
    if (!quest) return;
    quest.helpers.set(player, (quest.helpers.get(player) ?? 0) + 1);
    if (isDone(quest)) finish(guild, quest);
  }
}

function finish(guild: Guild, quest: GuildQuest): void {
  tell(guild, 'scroll', `has done "${quest.title}"`);
  for (const member of guild.members) unpaid(member).push(quest);
}

whenDone((player, { adventures = 0 }) => {
  const { guild } = player;
  if (!guild || !adventures || !runningIn(guild)) return;
  help(guild, player, adventures);
  player.news.fq_prog_inc = 1;
});

/** Pays each quest once. */
export function collect(player: Player): boolean {
  const quests = unpaid(player).splice(0);
  for (const { coins, chests } of quests) {
    player.cash += coins;
    player.lootChests += chests;
  }
  return quests.length > 0;
}

addToRecord(({ guild }) => {
  const quest = guild && runningIn(guild);
  if (!quest) return { fq_title: '', fq_prog: 0, fq_max: 0 };
  const { title, goal } = quest;
  return {
    fq_title: title,
    fq_prog: doneOf(quest),
    fq_max: goal,
    fq_prog_type: 'Adventures',
    fq_prog_tag: 'Guild Quest:',
    fq_comp: '',
  };
});
