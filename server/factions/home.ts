import { adds, answers } from '../answers';
import { keep } from '../world';
import { keepFor, WEEK } from '../world/clock';
import type { Player } from '../world/player';
import { hallOf, hasRoom } from './halls';
import { answerRequests } from './joining';
import { unread } from './news';
import { collect, type GuildQuest, runningIn, unpaid } from './quests';
import { homeGuild, rewardsFor } from './records';

/** From which level on guilds look for players. */
const RECRUIT_FROM = 6;
/** Once a week is enough. */
export const suggested = keepFor(WEEK, (_player: Player) => ({ wasSeen: false }));

/** The last one that the player was told to be paid for. Who put that off hears of it again with the next start. */
const told = keep((_player: Player): { quest?: GuildQuest } => ({}));

export const guildAtHome = adds({
  'load_user/': ({ player }) => {
    told(player).quest = undefined;
    return {};
  },
  'load_home_new/': ({ world, player }) => {
    answerRequests(world);
    // It has the neighbours' help counted, which may end a quest.
    const faction = homeGuild(world, player);
    const quests = unpaid(player);
    const last = quests.at(-1);
    const isNews = last && last !== told(player).quest;
    told(player).quest = last;
    return {
      // What is left out stays as it was.
      faction,
      ...(isNews && {
        faction_quest_reward: {
          rewards: rewardsFor(quests),
          event_info: { faction_id: player.guild?.id, quests_complete: quests.length },
          achievements: null,
          achievement_dots: null,
        },
      }),
      suggested_faction: suggestion(player, [...world.guilds.values()]),
    };
  },
  'get_carousel_data/': ({ player }) => ({
    promo: player.guild && runningIn(player.guild) ? [{ class_id: 'home_faction_quest_banner', order: 14 }] : [],
  }),
  'get_polled_data/': ({ world, player }) => {
    answerRequests(world);
    return { notifications: { faction_count: unread(player) } };
  },
});

function suggestion(player: Player, guilds: NonNullable<Player['guild']>[]) {
  if (player.guild || player.level < RECRUIT_FROM || suggested(player).wasSeen) return undefined;
  const host = guilds.find((guild) => {
    const { recruit, auto_invite } = hallOf(guild).charter;
    return recruit && auto_invite === 1 && hasRoom(guild);
  });
  return host && { id: host.id, tag: host.tag, name: host.name };
}

export const rewards = answers({
  faction_suggestion_modal_shown: ({ player }) => {
    suggested(player).wasSeen = true;
    return {};
  },
  faction_quest_collect: ({ player }) => ({ result: collect(player) }),
  trigger_faction_quest_achievements: () => ({}),
});
