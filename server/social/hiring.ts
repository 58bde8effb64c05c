import type { HiredOffer, TipAnswer } from '../../src/game/social/invites/answers';
import { adds, answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { clanArms } from '../shop/items';
import { finishStage } from '../tutorial';
import { clanSize, roomIn } from '../world/allies';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { isFull } from './invites';

/** There are no more of them. */
export const MOST_HIRED = 12;
/** Favor points, by how many are hired at once. */
const PRICES = { 1: 5, 3: 10 };
type Pack = keyof typeof PRICES;
const NUMBERS: Pack[] = [1, 3];

/** Beginners learn with the first how it is done, and may have spent all their points. */
const priceOf = (player: Player, number: Pack): number =>
  number === 1 && player.more.ftue_key === 'hired_generals' ? 0 : PRICES[number];
const canHire = ({ hired }: Player, number: number): boolean => hired + number <= MOST_HIRED;

export const hiredOffers = (player: Player): HiredOffer[] =>
  NUMBERS.filter((number) => canHire(player, number)).map((number) => ({
    target: `do_hire_generals/${number}`,
    name: number > 1 ? `${number} Chieftains` : 'One Chieftain',
    desc: number > 1 ? 'They come by the boat.' : 'Brings his own axe.',
    cost: priceOf(player, number),
    type: 'hired',
    color: 'gold',
    src: `${PICTURES}people/${number > 1 ? 'barbarian' : 'viking_helmet'}.png`,
    icon: 'hired',
  }));

function hire(player: Player, id: string) {
  const number = NUMBERS.find((each) => String(each) === id);
  if (!number) return refusal('Nobody fights for that.');
  if (!canHire(player, number)) return refusal('Nobody is left to hire.');
  const cost = priceOf(player, number);
  const paid = payFavorPoints(player, cost);
  if (!paid.txn) return paid;
  player.hired += number;
  finishStage(player, 'hired_generals');
  const msg = number > 1 ? `${number} chieftains fight for you now.` : 'A chieftain fights for you now.';
  return { txn: true, msg, count: player.hired, cost };
}

export const hiring = [
  answers({
    'do_hire_generals/:number': ({ player, text }, number) => {
      const offer_response = hire(player, number);
      return { offer_response, ...(text('from_tip_modal') && tip(player)) };
    },
    'generals_tip_modal/': ({ player }) => tip(player),
  }),
  adds({ 'load_offers_new/': ({ player }) => ({ offers: { generals: hiredOffers(player) } }) }),
].flat();

function tip(player: Player): TipAnswer {
  const { hired, allies } = player;
  const room = roomIn(player);
  const stats = clanArms(player);
  const [total, most] = [clanSize(player), room + MOST_HIRED];
  const weapons = Number(stats.max_weapons) - Number(stats.weapon_count);
  const soldiers = Number(stats.max_soldiers) - Number(stats.soldier_count);
  return {
    hired_count: hired,
    hired_max: MOST_HIRED,
    hired_percent: percent(hired, MOST_HIRED),
    can_hire: canHire(player, 3),
    target: 'do_hire_generals/3',
    friend_count: allies.size,
    friend_max: room,
    recruited_percent: percent(allies.size, room),
    can_recruit: !isFull(player),
    total_generals: total,
    max_generals: most,
    full_generals: total >= most,
    stats,
    has_unused_weapons: Number(stats.unused_weapons) > 0,
    weapons_needed: weapons > 0,
    weapons_needed_txt: `Need ${weapons} more`,
    has_unused_soldiers: Number(stats.unused_soldiers) > 0,
    soldiers_needed: soldiers > 0,
    soldiers_needed_txt: `Need ${soldiers} more`,
  };
}

const percent = (count: number, most: number): number => Math.min(100, Math.round((100 * count) / most));
