import type { BoardAnswer, FeedAnswer, FeedEntry } from '../../src/game/factions/activity/answers';
import texts from '../../src/game/factions/texts.en.json';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import type { World } from '../world';
import { age, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { detailsOf } from './details';
import { findGuild } from './joining';
import { countUnread, type GuildEvent, newsOf, postMessage } from './news';
import { connectionsOf } from './records';

const MAX_MESSAGE_LENGTH = 200;
/** The client recognises an empty board and an empty feed by these texts. */
const { empty_board_message, empty_feed_message } = texts.faction;

export const activity = answers({
  load_faction_msg_board: ({ player }) => (player.guild ? boardRecord(player, player.guild) : {}),
  post_faction_msg_board: ({ player, text }) => {
    const msg = text('msg').trim();
    if (!player.guild) return refusal("You aren't in a guild.");
    if (!msg) return refusal('Write a message first.');
    if ([...msg].length > MAX_MESSAGE_LENGTH)
      return refusal(`Your message can have up to ${MAX_MESSAGE_LENGTH} characters.`);
    postMessage(player.guild, { from: player, text: msg });
    return { txn: true, src: player.picture };
  },
  'load_feed/:guild/:filter': ({ world, player }, id, filter) => {
    const guild = findGuild(world, id);
    return guild ? feedRecord(world, player, guild, filter) : {};
  },
});

function boardRecord(player: Player, guild: Guild): BoardAnswer {
  const { messages, lastReadAt } = newsOf(guild);
  lastReadAt.set(player, now());
  const social = [...messages]
    .sort((one, other) => Number(other.sticky ?? false) - Number(one.sticky ?? false))
    .map(({ from, text, at, sticky, boss }) => ({
      u_id: from.id,
      alias: from.name,
      msg: text,
      ts: boss?.since ?? age(at),
      sticky,
      ...(boss && { link: true, b_id: boss.id, uid: boss.owner }),
    }));
  return {
    social: social.length ? social : [{ u_id: guild.leader.id, alias: guild.name, msg: empty_board_message, ts: '' }],
    user_images: Object.fromEntries(messages.map(({ from }) => [from.id, from.picture])),
    notifications: { faction_count: countUnread(player) },
  };
}

function feedRecord(world: World, player: Player, guild: Guild, filter: string): FeedAnswer {
  const isMember = player.guild === guild;
  if (!isMember && detailsOf(guild).settings.privacy === 1) return { locked: true, feed: [] };
  const [friends, enemies] = connectionsOf(world, guild);
  const guilds = isMember ? ({ alliance: friends, enemy: enemies }[filter] ?? [guild]) : [guild];
  const events = guilds.flatMap((each) => newsOf(each).events.map((event) => ({ event, guild: each })));
  events.sort((one, other) => other.event.at - one.event.at);
  if (!events.length) return { feed: [{ empty: true, msg: empty_feed_message }] };
  return { feed: events.map(({ event, guild }) => feedEntry(event, guild)) };
}

function feedEntry({ player, text, picture, at }: GuildEvent, guild: Guild): FeedEntry {
  const entry = { img: `${PICTURES}news/${picture}.png`, raw_msg: text, ts: age(at) };
  if (!player) return { ...entry, type: 'faction_feed', f_id: guild.id, u_id: 0, name: guild.name };
  return {
    ...entry,
    u_id: player.id,
    u_img: player.picture,
    name: player.name,
    display_faction: true,
    connected_faction_id: guild.id,
    connected_faction_name: guild.name,
  };
}
