// Codes and links that bring players together.

import settings from '../../settings.json';
import { adds, answers } from '../answers';
import { keep, type World } from '../world';
import { fromNow, now } from '../world/clock';
import { type ItemId, itemRecord } from '../world/items';
import { addToRecord, type Player } from '../world/player';
import { refusal, verdict } from '../world/refusal';
import { isFull, join } from './invites';

/** Everybody has one. Neighbours have theirs since before there were numbers. */
export function codeOf({ id, name, isNeighbour }: Player): string {
  const word = name.toUpperCase().match(/[A-Z]+/)?.[0] ?? 'FRIEND';
  return isNeighbour ? word : `${word}${id}`;
}

addToRecord((player) => ({
  invite_code: codeOf(player),
  invite_url: `${settings.links.appstore_url.applink}/profile/view/${player.id}?invite_code=${codeOf(player)}`,
}));

/** Both are allies at once, or it says why not. */
function redeem({ players }: World, player: Player, code: string): string | undefined {
  const friend = [...players.values()].find((each) => codeOf(each) === code.trim().toUpperCase());
  if (!friend) return 'Nobody here gave out this code.';
  if (friend === player) return 'That is your own code.';
  if (player.allies.has(friend)) return `${friend.name} is in your clan already.`;
  if (isFull(player)) return 'Your clan is full.';
  if (isFull(friend)) return `There is no room left in the clan of ${friend.name}.`;
  join(player, friend);
  return undefined;
}

// --- who brings somebody into the game

interface Prize {
  level: number;
  item: ItemId;
}
/** For both of them, once the newcomer has come so far. */
const PRIZES: Prize[] = [
  { level: 3, item: 'feather' },
  { level: 5, item: 'ring' },
  { level: 10, item: 'rune' },
];

interface Newcomer {
  player: Player;
  since: number;
  /** When each prize was collected, by level. */
  collected: Map<number, number>;
}

export const brought = keep((_player: Player): Newcomer[] => []);
const arrival = keep((_player: Player) => ({ isNew: true, byLink: false, prizes: 0 }));

/** The link names the network and who has sent it. It counts on the first day only. */
function welcome({ players }: World, player: Player, tag: string): void {
  const isNew = arrival(player).isNew;
  arrival(player).isNew = false;
  const friend = players.get(Number(/^(?:fb|ms)(\d+)$/.exec(tag)?.[1]));
  if (!isNew || !friend || friend === player) return;
  arrival(player).byLink = true;
  brought(friend).push({ player, since: now(), collected: new Map() });
  if (!isFull(friend)) join(player, friend);
}

/** Newcomers find theirs in the chest. */
function reward(player: Player): void {
  const state = arrival(player);
  for (const { item } of PRIZES.filter(({ level }) => state.byLink && level <= player.level).slice(state.prizes)) {
    state.prizes += 1;
    player.gainItem(item);
  }
}

function collect(player: Player, id: string, tier: string) {
  const newcomer = brought(player).find((each) => String(each.player.id) === id);
  const prize = PRIZES.find(({ level }) => String(level) === tier);
  if (!newcomer || !prize || newcomer.player.level < prize.level || newcomer.collected.has(prize.level)) {
    return refusal('There is nothing to collect here.');
  }
  newcomer.collected.set(prize.level, now());
  player.gainItem(prize.item);
  const { name, src } = itemRecord(prize.item);
  return { collect_response: { name, image: src } };
}

function referrals(player: Player) {
  const prizes = PRIZES.map(({ level, item }) => {
    const { name, src } = itemRecord(item);
    return { chest: { name: `Level ${level}: ${name}`, image: src } };
  });
  return {
    show_referral_banner: true,
    referrals: brought(player).map(({ player: friend, since, collected }) => ({
      profile_pic: friend.picture,
      name: friend.name,
      level: friend.level,
      join_date: fromNow(since),
      rewards: PRIZES.map(({ level, item }) => {
        const time = collected.get(level);
        const { name, src } = itemRecord(item);
        return {
          name: `Level ${level}: ${name}`,
          image: src,
          has_collected: time !== undefined,
          ...(time !== undefined && { collected_time: fromNow(time) }),
          can_collect: time === undefined && friend.level >= level,
          tier: level,
          referree: friend.id,
        };
      }),
    })),
    rewards: { referrer: prizes, referree: prizes },
  };
}

export const codes = [
  answers({
    'do_submit_invite_code/': ({ world, player, text }) => {
      const msg = redeem(world, player, text('code'));
      return { submit_code_response: verdict(msg, 'You have a new ally.') };
    },
    'load_referrals/': ({ player }) => referrals(player),
    collect_referral_reward: ({ player, text }) => {
      const collected = collect(player, text('referree'), text('tier'));
      return 'txn' in collected ? collected : { ...collected, ...referrals(player) };
    },
  }),
  adds({
    'load_user/': ({ world, player, text }) => {
      welcome(world, player, text('tag'));
      return {};
    },
    'get_polled_data/': ({ player }) => {
      reward(player);
      return {};
    },
  }),
].flat();
