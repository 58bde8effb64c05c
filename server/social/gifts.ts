import type { Gift as GiftRecord, GiftReturned, ReceivedGift, Wish } from '../../src/game/social/gifts/answers';
import { answers } from '../answers';
import { hasRoom, NO_ROOM } from '../shop/items';
import { keep, whenWelcomed } from '../world';
import { DAY, every, keepFor, now } from '../world/clock';
import { countDeeds } from '../world/deeds';
import { scoreHelp } from '../world/gamer-points';
import { note } from '../world/history';
import { armRecord, ITEMS, type ItemId, itemRecord } from '../world/items';
import type { Player } from '../world/player';
import { refusal, verdict } from '../world/refusal';
import { soon } from '../world/soon';
import { idsIn } from './boosts';
import { alliesOn, allyRecord } from './clan';

/** What can be given away from each level on. */
const TIERS: { title: string; level: number; items: ItemId[] }[] = [
  { title: 'From the Harbour', level: 1, items: ['net', 'rope', 'knife', 'feather'] },
  { title: 'From the Forge', level: 5, items: ['axe', 'shield', 'boots', 'helm'] },
  { title: 'From the Long Hall', level: 10, items: ['cloak', 'lantern', 'horn', 'bow'] },
  { title: 'From the Bottom of the Chest', level: 20, items: ['ring', 'flail', 'spear', 'amber'] },
];
/** Places on a wishlist. */
const WISHES = 5;
/** Seconds until a neighbour has found something to send back. */
const THOUGHT = 40;

interface Gift {
  id: number;
  from: Player;
  item: ItemId;
  at: number;
  isAccepted: boolean;
}

const chests = keep((_player: Player) => ({ gifts: [] as Gift[], last: 0, wishes: [] as ItemId[] }));
const todays = keepFor(DAY, (_player: Player) => ({ given: new Set<Player>() }));
export const wishesOf = (player: Player): readonly ItemId[] => chests(player).wishes;
/** Whose favours the player has accepted and not returned. */
const owed = keep((_player: Player) => new Set<Player>());
const days = every(DAY);

const isLocked = ({ level }: Player, item: string): boolean =>
  !TIERS.some((tier) => tier.level <= level && tier.items.some((id) => id === item));

export const canGive = (player: Player, ally: Player): boolean =>
  player.allies.has(ally) && !todays(player).given.has(ally);

/** From now on "Send Back To All" means them too. */
export const owe = (player: Player, ally: Player): void => void owed(player).add(ally);

/** Says why not, if so. */
export function give(player: Player, ally: Player | undefined, item: string): string | undefined {
  if (!ally || !player.allies.has(ally)) return 'Only allies give each other presents.';
  if (isLocked(player, item)) return 'You have nothing like that to give.';
  if (!canGive(player, ally)) return `${ally.name} has had a gift of you today.`;
  todays(player).given.add(ally);
  owed(player).delete(ally);
  countDeeds(player, { gifts: 1 });
  if (ally.isNeighbour) soon(player, THOUGHT, () => bring(ally, player));
  else put(ally, player, item as ItemId);
  return undefined;
}

function put(player: Player, from: Player, item: ItemId): void {
  const chest = chests(player);
  chest.last += 1;
  chest.gifts.unshift({ id: chest.last, from, item, at: now(), isAccepted: false });
  note(player, { type: 'gift', title: 'Gift', text: `${from.name} has sent you something.`, other: from });
}

/** What the player wishes for, or else something that fits. */
function choiceFor(player: Player, from: Player): ItemId {
  const { wishes, last } = chests(player);
  const open = TIERS.filter(({ level }) => level <= from.level).flatMap(({ items }) => items);
  return wishes.find((wish) => open.includes(wish)) ?? (open[last % open.length] as ItemId);
}

/** Neighbours give by themselves. */
const bring = (neighbour: Player, player: Player): void => put(player, neighbour, choiceFor(player, neighbour));

/** The latest first, with what a neighbour has brought since yesterday. */
function giftsOf(player: Player): Gift[] {
  const { gifts, last } = chests(player);
  if (days(player)) {
    const neighbours = [...player.allies].filter(({ isNeighbour }) => isNeighbour);
    const from = neighbours[last % neighbours.length];
    if (from) bring(from, player);
  }
  return gifts;
}
export const waitingGifts = (player: Player): Gift[] => giftsOf(player).filter(({ isAccepted }) => !isAccepted);

const findGift = (player: Player, sender: string, item: string): Gift | undefined =>
  waitingGifts(player).find((gift) => String(gift.from.id) === sender && gift.item === item);

/** Says why not, if so. Then the gift waits on. */
function accept(player: Player, gift: Gift | undefined): string | undefined {
  if (!gift) return GONE;
  if (!hasRoom(player, 1)) return NO_ROOM;
  gift.isAccepted = true;
  player.gainItem(gift.item);
  owe(player, gift.from);
  scoreHelp(player);
  return undefined;
}
const GONE = 'This gift is gone.';

// --- as the client knows them

const receivedRecord = (player: Player, { id, from, item, at, isAccepted }: Gift): ReceivedGift => ({
  id,
  sender_id: from.id,
  inventory_id: item,
  name: from.name,
  user_image: from.picture,
  item_image: itemRecord(item).src,
  item_name: ITEMS[item].name,
  accepted: isAccepted,
  can_gift: canGive(player, from),
  added_timestamp: at,
});

function giftRecord(player: Player, item: ItemId): GiftRecord {
  const { id, name, src: img, att, def } = armRecord(item);
  return { id, name, img, att, def, locked: isLocked(player, item) };
}

/** Of somebody, as another may fulfil them. */
const wishRecords = (owner: Player, giver = owner): Wish[] =>
  chests(owner).wishes.map((item) => {
    const { id, name, src, att, def } = armRecord(item);
    return { id, name, src, atk: att, def, locked: isLocked(giver, item) };
  });

export const gifts = answers({
  'get_gifts/': ({ player }) => ({
    gifts: giftsOf(player).map((gift) => receivedRecord(player, gift)),
    pending_gifts: waitingGifts(player).length,
  }),
  'view_gift_send/': ({ world, player, text }) => {
    const tiers = TIERS.map(({ title, items }, index) => ({
      id: index + 1,
      title,
      first: !index,
      gifts: items.map((item) => giftRecord(player, item)),
    }));
    const ally = world.players.get(Number(text('target_uid')));
    return {
      tiers,
      tier_count: tiers.length,
      gifts: tiers.map((tier) => tier.gifts),
      ...(ally && { show_wishlist: chests(ally).wishes.length > 0, wishlist: wishRecords(ally, player) }),
    };
  },

  'get_wishlist/': ({ player }) => ({ wishlist: wishRecords(player) }),
  'swap_wishlist_item/:item/:place': ({ player }, item, place) => {
    const { wishes } = chests(player);
    if (isLocked(player, item)) return refusal('Nobody could give you that yet.');
    if (wishes.includes(item as ItemId)) return refusal('That is on your list already.');
    if (!/^\d$/.test(place) || Number(place) >= WISHES) return refusal('The list ends before that.');
    wishes.splice(Number(place), 1, item as ItemId);
    return { txn: true };
  },

  'do_accept_gift/:sender/:item': ({ player }, sender, item) => {
    const gift = findGift(player, sender, item);
    const reason = accept(player, gift);
    if (reason || !gift) return { response: refusal(reason ?? GONE) };
    const msg = `You have received the ${ITEMS[gift.item].name}.`;
    return { response: { txn: true, msg, can_gift: canGive(player, gift.from) } };
  },
  'do_ignore_gift/:sender/:item': ({ player }, sender, item) => {
    const gift = findGift(player, sender, item);
    if (!gift) return { response: refusal(GONE) };
    const { gifts } = chests(player);
    gifts.splice(gifts.indexOf(gift), 1);
    return { response: { txn: true } };
  },
  do_accept_gift_all: ({ player }) => {
    const refusals = waitingGifts(player).map((gift) => accept(player, gift));
    const taken = refusals.filter((reason) => !reason).length;
    if (!taken) return { response: refusal(refusals[0] ?? GONE) };
    const left = refusals.length - taken;
    const msg = `${taken > 1 ? `${taken} gifts are` : 'The gift is'} yours.${left ? ` ${NO_ROOM}` : ''}`;
    return { response: { txn: true, msg } };
  },

  'do_send_dynamic_gift/:player': ({ world, player }, id) => {
    const ally = world.players.get(Number(id));
    const item = ally && choiceFor(ally, player);
    const msg = give(player, ally, item ?? '');
    if (msg || !item) return { txn: false, msg, can_gift: ally && canGive(player, ally) };
    return { txn: true, msg: `You have sent the ${ITEMS[item].name} to ${ally.name}.` };
  },
  'send_single_gift/:item/:player': ({ world, player }, item, id) =>
    verdict(give(player, world.players.get(Number(id)), item), 'Gift Sent!'),
  'send_multi_gifts/:item': ({ world, player, data }, item) => {
    const refusals = idsIn(data.target_ids).map((id) => give(player, world.players.get(Number(id)), item));
    const sent = refusals.filter((reason) => !reason).length;
    if (!sent) return refusal(refusals[0] ?? 'Nobody was chosen.');
    return { txn: true, msg: sent > 1 ? `Your gift is on the way to ${sent} allies.` : 'Your gift is on the way.' };
  },
  'send_all_gifts/': ({ player }) => ({
    gifts: Object.fromEntries(
      [...owed(player)].map((ally): [number, GiftReturned] => {
        const item = choiceFor(ally, player);
        const { name, src } = itemRecord(item);
        const reason = give(player, ally, item);
        const to = { user_id: ally.id, user_img: ally.picture, alias: ally.name };
        if (reason) return [ally.id, { ...to, msg: reason, error: true }];
        return [ally.id, { ...to, gift_img: src, gift_name: name, msg: `You have sent the ${name} to` }];
      }),
    ),
  }),

  'load_gift_support_squad/:page/': ({ player, text }, page) => targets(player, page, '', text('mobile_filter')),
  'load_gift_support_squad/:page/:order': ({ player, text }, page, order) =>
    targets(player, page, order, text('mobile_filter')),
});

function targets(player: Player, page: string, order: string, filter: string) {
  const { allies, ...pages } = alliesOn(player, page, order, filter);
  return { alliance: allies.map((ally) => ({ ...allyRecord(ally), can_gift: canGive(player, ally) })), ...pages };
}

whenWelcomed((player) => {
  for (const ally of [...player.allies].slice(0, 2)) bring(ally, player);
});
