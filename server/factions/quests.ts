// Guild quests: three a week, one after the other. The adventures of all members count.
import { createStore, type World } from '../world';
import { onActions } from '../world/actions';
import { createPeriodStore, HOUR, now, periodCounter, WEEK } from '../world/clock';
import type { Guild } from '../world/guilds';
import { addToRecord, type Player } from '../world/player';
import { addEvent } from './news';

interface Task {
  title: string;
  desc: string;
  /** Number of adventures that complete the quest. */
  goal: number;
  coins: number;
  chests: number;
}

const TASKS: Task[] = [
  { title: 'Feed the Hall', desc: 'Each adventure brings something home.', goal: 30, coins: 500, chests: 0 },
  { title: 'Raise a Roof', desc: 'Each adventure brings a plank.', goal: 60, coins: 1200, chests: 1 },
  { title: 'Be Sung About', desc: 'Enough adventures make a song.', goal: 100, coins: 2500, chests: 2 },
];

/** Seconds between two adventures of a neighbour. */
const ADVENTURE_INTERVAL = 3 * HOUR;

export interface GuildQuest extends Task {
  /** Number of adventures that each member has contributed. */
  readonly helpers: Map<Player, number>;
}

const weekly = createPeriodStore(WEEK, (_guild: Guild): GuildQuest[] =>
  TASKS.map((task) => ({ ...task, helpers: new Map() })),
);
const adventuresDue = periodCounter(ADVENTURE_INTERVAL);
/** The first count of a neighbour's adventures begins with the current week. */
const neighbourClocks = createStore((_neighbour: Player) => ({ since: now() - (now() % WEEK) }));
/** Finished quests whose reward the player hasn't collected yet. */
export const unpaidQuestsOf = createStore((_player: Player): GuildQuest[] => []);

export const progressOf = ({ helpers, goal }: GuildQuest): number =>
  Math.min(
    goal,
    [...helpers.values()].reduce((sum, count) => sum + count, 0),
  );
export const isDone = (quest: GuildQuest): boolean => progressOf(quest) >= quest.goal;

/** Returns the guild's quests of this week, after counting the neighbours' adventures since the last call. */
export function questsOf(world: World, guild: Guild): GuildQuest[] {
  const most = Math.floor((now() % WEEK) / ADVENTURE_INTERVAL);
  for (const neighbour of world.neighbours) {
    // Neighbours without a guild are counted too. Otherwise a guild that they join later would get all adventures.
    const times = Math.min(most, adventuresDue(neighbourClocks(neighbour)));
    if (neighbour.guild) countAdventures(neighbour.guild, neighbour, times);
  }
  return weekly(guild);
}

export const currentQuestOf = (guild: Guild): GuildQuest | undefined => weekly(guild).find((quest) => !isDone(quest));

function countAdventures(guild: Guild, player: Player, times: number): void {
  for (let i = 0; i < times; i++) {
    const quest = currentQuestOf(guild);
    if (!quest) return;
    quest.helpers.set(player, (quest.helpers.get(player) ?? 0) + 1);
    if (isDone(quest)) finish(guild, quest);
  }
}

function finish(guild: Guild, quest: GuildQuest): void {
  addEvent(guild, 'scroll', `has completed "${quest.title}"`);
  for (const member of guild.members) unpaidQuestsOf(member).push(quest);
}

onActions((player, { adventures = 0 }) => {
  const { guild } = player;
  if (!guild || !adventures || !currentQuestOf(guild)) return;
  countAdventures(guild, player, adventures);
  player.oneTimeFields.fq_prog_inc = 1;
});

/** Pays the player for finished quests. Returns false if there is nothing to collect. */
export function collectQuestRewards(player: Player): boolean {
  const quests = unpaidQuestsOf(player).splice(0);
  for (const { coins, chests } of quests) {
    player.cash += coins;
    player.lootChests += chests;
  }
  return quests.length > 0;
}

addToRecord(({ guild }) => {
  const quest = guild && currentQuestOf(guild);
  if (!quest) return { fq_title: '', fq_prog: 0, fq_max: 0 };
  const { title, goal } = quest;
  return {
    fq_title: title,
    fq_prog: progressOf(quest),
    fq_max: goal,
    fq_prog_type: 'Adventures',
    fq_prog_tag: 'Guild Quest:',
    fq_comp: '',
  };
});
