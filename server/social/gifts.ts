import type { Gift as GiftRecord, GiftReturned, ReceivedGift, Wish } from '../../src/game/social/gifts/answers';
import { answers } from '../answers';
import { hasRoom, INVENTORY_FULL } from '../shop/items';
import { createStore, whenWelcomed } from '../world';
import { countActions } from '../world/actions';
import { createPeriodStore, DAY, now, periodCounter } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { addHelpPoints } from '../world/gamer-points';
import { addToHistory } from '../world/history';
import { armRecord, ITEMS, type ItemId, itemRecord } from '../world/items';
import type { Player } from '../world/player';
import { refusal, resultOf } from '../world/refusal';
import { schedule } from '../world/schedule';
import { whenVeteran } from '../world/veterans';
import { idsIn } from './boosts';
import { alliesOnPage, allyRecord } from './clan';

/** Items that players can give away, with the level that unlocks them. */
const TIERS: { title: string; level: number; items: ItemId[] }[] = [
  { title: 'From the Harbour', level: 1, items: ['net', 'rope', 'knife', 'feather'] },
  { title: 'From the Forge', level: 5, items: ['axe', 'shield', 'boots', 'helm'] },
  { title: 'From the Long Hall', level: 10, items: ['cloak', 'lantern', 'horn', 'bow'] },
  { title: 'From the Bottom of the Chest', level: 20, items: ['ring', 'flail', 'spear', 'amber'] },
];
const MAX_WISHES = 5;
/** Seconds until a neighbour sends a gift back. */
const REPLY_DELAY = 40;

interface Gift {
  id: number;
  from: Player;
  item: ItemId;
  at: number;
  isAccepted: boolean;
}

const giftStates = createStore((_player: Player) => ({ gifts: [] as Gift[], last: 0, wishes: [] as ItemId[] }));
const todaysGifts = createPeriodStore(DAY, (_player: Player) => ({ given: new Set<Player>() }));
export const wishesOf = (player: Player): readonly ItemId[] => giftStates(player).wishes;
/** Allies who have done the player a favour and got no gift for it yet. */
const favoursToReturn = createStore((_player: Player) => new Set<Player>());
const days = periodCounter(DAY);

const isGiftLocked = ({ level }: Player, item: string): boolean =>
  !TIERS.some((tier) => tier.level <= level && tier.items.some((id) => id === item));

export const canGive = (player: Player, ally: Player): boolean =>
  player.allies.has(ally) && !todaysGifts(player).given.has(ally);

/** Adds an ally to those who get a gift from "Send Back To All". */
export const addFavourToReturn = (player: Player, ally: Player): void => void favoursToReturn(player).add(ally);

/** Sends an ally a gift. Returns the reason if that isn't allowed. */
function giveGift(player: Player, ally: Player | undefined, item: string): string | undefined {
  if (!ally || !player.allies.has(ally)) return 'You can only send gifts to allies.';
  if (isGiftLocked(player, item)) return "You can't send this gift yet.";
  if (!canGive(player, ally)) return `You've already sent ${escapeHtml(ally.name)} a gift today.`;
  todaysGifts(player).given.add(ally);
  favoursToReturn(player).delete(ally);
  countActions(player, { gifts: 1 });
  if (ally.isNeighbour) schedule(player, REPLY_DELAY, () => giveAsNeighbour(ally, player));
  else addGift(ally, player, item as ItemId);
  return undefined;
}

function addGift(player: Player, from: Player, item: ItemId): void {
  const chest = giftStates(player);
  chest.last += 1;
  chest.gifts.unshift({ id: chest.last, from, item, at: now(), isAccepted: false });
  addToHistory(player, { type: 'gift', title: 'Gift', text: `${from.name} has sent you something.`, other: from });
}

/** Picks a gift for the player: from their wishlist, if the sender's level unlocks any of it. */
function pickGiftFor(player: Player, from: Player): ItemId {
  const { wishes, last } = giftStates(player);
  const open = TIERS.filter(({ level }) => level <= from.level).flatMap(({ items }) => items);
  return wishes.find((wish) => open.includes(wish)) ?? (open[last % open.length] as ItemId);
}

/** Gives the player a gift from a neighbour. */
const giveAsNeighbour = (neighbour: Player, player: Player): void =>
  addGift(player, neighbour, pickGiftFor(player, neighbour));

/** Returns the player's gifts, latest first. Once a day a neighbour adds one. */
function giftsOf(player: Player): Gift[] {
  const { gifts, last } = giftStates(player);
  if (days(player)) {
    const neighbours = [...player.allies].filter(({ isNeighbour }) => isNeighbour);
    const from = neighbours[last % neighbours.length];
    if (from) giveAsNeighbour(from, player);
  }
  return gifts;
}
export const waitingGifts = (player: Player): Gift[] => giftsOf(player).filter(({ isAccepted }) => !isAccepted);

const findGift = (player: Player, sender: string, item: string): Gift | undefined =>
  waitingGifts(player).find((gift) => String(gift.from.id) === sender && gift.item === item);

/** Accepts a gift. If that isn't possible, returns the reason and keeps the gift for later. */
function acceptGift(player: Player, gift: Gift | undefined): string | undefined {
  if (!gift) return GONE;
  if (!hasRoom(player, 1)) return INVENTORY_FULL;
  gift.isAccepted = true;
  player.gainItem(gift.item);
  addFavourToReturn(player, gift.from);
  addHelpPoints(player);
  return undefined;
}
const GONE = 'This gift is no longer here.';

// --- records for the client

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
  return { id, name, img, att, def, locked: isGiftLocked(player, item) };
}

/** Returns the owner's wishes. Those that the giver can't send yet are locked. */
const wishRecords = (owner: Player, giver = owner): Wish[] =>
  giftStates(owner).wishes.map((item) => {
    const { id, name, src, att, def } = armRecord(item);
    return { id, name, src, atk: att, def, locked: isGiftLocked(giver, item) };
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
      ...(ally && { show_wishlist: giftStates(ally).wishes.length > 0, wishlist: wishRecords(ally, player) }),
    };
  },

  'get_wishlist/': ({ player }) => ({ wishlist: wishRecords(player) }),
  'swap_wishlist_item/:item/:place': ({ player }, item, place) => {
    const { wishes } = giftStates(player);
    if (isGiftLocked(player, item)) return refusal("You can't wish for this yet.");
    if (wishes.includes(item as ItemId)) return refusal('This is already on your wishlist.');
    if (!/^\d$/.test(place) || Number(place) >= MAX_WISHES)
      return refusal("Your wishlist doesn't have that many places.");
    wishes.splice(Number(place), 1, item as ItemId);
    return { txn: true };
  },

  'do_accept_gift/:sender/:item': ({ player }, sender, item) => {
    const gift = findGift(player, sender, item);
    const reason = acceptGift(player, gift);
    if (reason || !gift) return { response: refusal(reason ?? GONE) };
    const msg = `You have received the ${ITEMS[gift.item].name}.`;
    return { response: { txn: true, msg, can_gift: canGive(player, gift.from) } };
  },
  'do_ignore_gift/:sender/:item': ({ player }, sender, item) => {
    const gift = findGift(player, sender, item);
    if (!gift) return { response: refusal(GONE) };
    const { gifts } = giftStates(player);
    gifts.splice(gifts.indexOf(gift), 1);
    return { response: { txn: true } };
  },
  do_accept_gift_all: ({ player }) => {
    const refusals = waitingGifts(player).map((gift) => acceptGift(player, gift));
    const taken = refusals.filter((reason) => !reason).length;
    if (!taken) return { response: refusal(refusals[0] ?? GONE) };
    const left = refusals.length - taken;
    const msg = `${taken > 1 ? `${taken} gifts are` : 'The gift is'} yours.${left ? ` ${INVENTORY_FULL}` : ''}`;
    return { response: { txn: true, msg } };
  },

  'do_send_dynamic_gift/:player': ({ world, player }, id) => {
    const ally = world.players.get(Number(id));
    const item = ally && pickGiftFor(ally, player);
    const msg = giveGift(player, ally, item ?? '');
    if (msg || !item) return { txn: false, msg, can_gift: ally && canGive(player, ally) };
    return { txn: true, msg: `You have sent the ${ITEMS[item].name} to ${escapeHtml(ally.name)}.` };
  },
  'send_single_gift/:item/:player': ({ world, player }, item, id) =>
    resultOf(giveGift(player, world.players.get(Number(id)), item), 'Gift Sent!'),
  'send_multi_gifts/:item': ({ world, player, data }, item) => {
    const refusals = idsIn(data.target_ids).map((id) => giveGift(player, world.players.get(Number(id)), item));
    const sent = refusals.filter((reason) => !reason).length;
    if (!sent) return refusal(refusals[0] ?? 'Choose an ally first.');
    return { txn: true, msg: sent > 1 ? `Your gift is on the way to ${sent} allies.` : 'Your gift is on the way.' };
  },
  'send_all_gifts/': ({ player }) => ({
    gifts: Object.fromEntries(
      [...favoursToReturn(player)].map((ally): [number, GiftReturned] => {
        const item = pickGiftFor(ally, player);
        const { name, src } = itemRecord(item);
        const reason = giveGift(player, ally, item);
        const to = { user_id: ally.id, user_img: ally.picture, alias: ally.name };
        if (reason) return [ally.id, { ...to, msg: reason, error: true }];
        return [ally.id, { ...to, gift_img: src, gift_name: name, msg: `You have sent the ${name} to` }];
      }),
    ),
  }),

  'load_gift_support_squad/:page/': ({ player, text }, page) => giftTargets(player, page, '', text('mobile_filter')),
  'load_gift_support_squad/:page/:order': ({ player, text }, page, order) =>
    giftTargets(player, page, order, text('mobile_filter')),
});

function giftTargets(player: Player, page: string, order: string, filter: string) {
  const { allies, ...pages } = alliesOnPage(player, page, order, filter);
  return { alliance: allies.map((ally) => ({ ...allyRecord(ally), can_gift: canGive(player, ally) })), ...pages };
}

whenWelcomed((player) => {
  for (const ally of [...player.allies].slice(0, 2)) giveAsNeighbour(ally, player);
});

whenVeteran((player, { allies }) => {
  for (const ally of allies.slice(0, 40)) giveGift(ally, player, 'knife');
});
