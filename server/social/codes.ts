// Invite codes and referral links.

import settings from '../../settings.json';
import { answers, extendAnswers } from '../answers';
import { createStore, type World } from '../world';
import { fromNow, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { type ItemId, itemRecord } from '../world/items';
import { addToRecord, type Player } from '../world/player';
import { refusal, resultOf } from '../world/refusal';
import { isClanFull, makeAllies } from './invites';

/** Returns a player's invite code, such as "KARI1013". Those of neighbours have no number. */
export function inviteCodeOf({ id, name, isNeighbour }: Player): string {
  const word = name.toUpperCase().match(/[A-Z]+/)?.[0] ?? 'FRIEND';
  return isNeighbour ? word : `${word}${id}`;
}

addToRecord((player) => ({
  invite_code: inviteCodeOf(player),
  invite_url: `${settings.links.appstore_url.applink}/profile/view/${player.id}?invite_code=${inviteCodeOf(player)}`,
}));

/** Makes the player and the owner of the code allies. Returns the reason if that isn't possible. */
function redeem({ players }: World, player: Player, code: string): string | undefined {
  const friend = [...players.values()].find((each) => inviteCodeOf(each) === code.trim().toUpperCase());
  if (!friend) return "This code isn't valid.";
  if (friend === player) return 'This is your own invite code.';
  if (player.allies.has(friend)) return `${escapeHtml(friend.name)} is already in your clan.`;
  if (isClanFull(player)) return 'Your clan is full.';
  if (isClanFull(friend)) return `${escapeHtml(friend.name)}'s clan is full.`;
  makeAllies(player, friend);
  return undefined;
}

// --- referrals: players who bring somebody into the game

interface Prize {
  level: number;
  item: ItemId;
}
/** Both players get each of these once the newcomer has reached its level. */
const PRIZES: Prize[] = [
  { level: 3, item: 'feather' },
  { level: 5, item: 'ring' },
  { level: 10, item: 'rune' },
];

interface Referral {
  player: Player;
  since: number;
  /** When each prize was collected, by level. */
  collected: Map<number, number>;
}

export const referralsOf = createStore((_player: Player): Referral[] => []);
const arrivalOf = createStore((_player: Player) => ({ isNew: true, byLink: false, prizes: 0 }));

/**
 * Records who referred a new player. The tag from the link names a network and a player: "fb1013". Only the player's
 * first request counts.
 */
function recordReferral({ players }: World, player: Player, tag: string): void {
  const isNew = arrivalOf(player).isNew;
  arrivalOf(player).isNew = false;
  const friend = players.get(Number(/^(?:fb|ms)(\d+)$/.exec(tag)?.[1]));
  if (!isNew || !friend || friend === player) return;
  arrivalOf(player).byLink = true;
  referralsOf(friend).push({ player, since: now(), collected: new Map() });
  if (!isClanFull(friend)) makeAllies(player, friend);
}

/** Gives a referred player the prizes for the levels that they have reached. */
function giveNewcomerPrizes(player: Player): void {
  const state = arrivalOf(player);
  for (const { item } of PRIZES.filter(({ level }) => state.byLink && level <= player.level).slice(state.prizes)) {
    state.prizes += 1;
    player.gainItem(item);
  }
}

function collectReferralPrize(player: Player, id: string, tier: string) {
  const newcomer = referralsOf(player).find((each) => String(each.player.id) === id);
  const prize = PRIZES.find(({ level }) => String(level) === tier);
  if (!newcomer || !prize || newcomer.player.level < prize.level || newcomer.collected.has(prize.level)) {
    return refusal("There's nothing to collect here.");
  }
  newcomer.collected.set(prize.level, now());
  player.gainItem(prize.item);
  const { name, src } = itemRecord(prize.item);
  return { collect_response: { name, image: src } };
}

function referralScreen(player: Player) {
  const prizes = PRIZES.map(({ level, item }) => {
    const { name, src } = itemRecord(item);
    return { chest: { name: `Level ${level}: ${name}`, image: src } };
  });
  return {
    show_referral_banner: true,
    referrals: referralsOf(player).map(({ player: friend, since, collected }) => ({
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
      return { submit_code_response: resultOf(msg, 'You have a new ally.') };
    },
    'load_referrals/': ({ player }) => referralScreen(player),
    collect_referral_reward: ({ player, text }) => {
      const collected = collectReferralPrize(player, text('referree'), text('tier'));
      return 'txn' in collected ? collected : { ...collected, ...referralScreen(player) };
    },
  }),
  extendAnswers({
    'load_user/': ({ world, player, text }) => {
      recordReferral(world, player, text('tag'));
      return {};
    },
    'get_polled_data/': ({ player }) => {
      giveNewcomerPrizes(player);
      return {};
    },
  }),
].flat();
