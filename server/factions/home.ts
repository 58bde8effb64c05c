import { answers, extendAnswers } from '../answers';
import { createStore } from '../world';
import { createPeriodStore, WEEK } from '../world/clock';
import type { Player } from '../world/player';
import { detailsOf, hasFreePlace } from './details';
import { answerRequests } from './joining';
import { countUnread } from './news';
import { collectQuestRewards, currentQuestOf, type GuildQuest, unpaidQuestsOf } from './quests';
import { homeGuild, rewardsFor } from './records';

/** Player level from which the home screen suggests a guild. */
const SUGGESTION_LEVEL = 6;
/** Whether the player has seen a suggested guild this week. */
export const guildSuggestion = createPeriodStore(WEEK, (_player: Player) => ({ wasSeen: false }));

/**
 * The latest quest whose reward was announced. Forgotten when the game starts, so that players who haven't collected
 * the reward see it again.
 */
const lastAnnounced = createStore((_player: Player): { quest?: GuildQuest } => ({}));

export const guildAtHome = extendAnswers({
  'load_user/': ({ player }) => {
    lastAnnounced(player).quest = undefined;
    return {};
  },
  'load_home_new/': ({ world, player }) => {
    answerRequests(world);
    // Call this before `unpaidQuestsOf`: it counts the neighbours' adventures, which may finish a quest.
    const faction = homeGuild(world, player);
    const quests = unpaidQuestsOf(player);
    const last = quests.at(-1);
    const isNews = last && last !== lastAnnounced(player).quest;
    lastAnnounced(player).quest = last;
    return {
      // Always send this: without it the client keeps showing the old guild.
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
    promo: player.guild && currentQuestOf(player.guild) ? [{ class_id: 'home_faction_quest_banner', order: 14 }] : [],
  }),
  'get_polled_data/': ({ world, player }) => {
    answerRequests(world);
    return { notifications: { faction_count: countUnread(player) } };
  },
});

function suggestion(player: Player, guilds: NonNullable<Player['guild']>[]) {
  if (player.guild || player.level < SUGGESTION_LEVEL || guildSuggestion(player).wasSeen) return undefined;
  const host = guilds.find((guild) => {
    const { recruit, auto_invite } = detailsOf(guild).settings;
    return recruit && auto_invite === 1 && hasFreePlace(guild);
  });
  return host && { id: host.id, tag: host.tag, name: host.name };
}

export const rewards = answers({
  faction_suggestion_modal_shown: ({ player }) => {
    guildSuggestion(player).wasSeen = true;
    return {};
  },
  faction_quest_collect: ({ player }) => ({ result: collectQuestRewards(player) }),
  trigger_faction_quest_achievements: () => ({}),
});
