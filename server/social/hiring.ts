import type { HiredOffer, TipAnswer } from '../../src/game/social/invites/answers';
import { answers, extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { clanArms } from '../shop/items';
import { finishStage } from '../tutorial';
import { clanSize, maxAlliesOf } from '../world/allies';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { isClanFull } from './invites';

export const MAX_HIRED = 12;
/** Prices in favor points, by the number of chieftains hired at once. */
const PRICES = { 1: 5, 3: 10 };
type Pack = keyof typeof PRICES;
const PACKS: Pack[] = [1, 3];

/** Returns a pack's price. Hiring one chieftain is free in the tutorial, since beginners may have no points left. */
const priceOf = ({ extraFields }: Player, number: Pack): number =>
  number === 1 && extraFields.ftue_key === 'hired_generals' ? 0 : PRICES[number];
const canHire = ({ hired }: Player, number: number): boolean => hired + number <= MAX_HIRED;

export const hiredOffers = (player: Player): HiredOffer[] =>
  PACKS.filter((number) => canHire(player, number)).map((number) => ({
    target: `do_hire_generals/${number}`,
    name: number > 1 ? `${number} Chieftains` : 'One Chieftain',
    desc: number > 1 ? 'They come by the boatload.' : 'Brings his own axe.',
    cost: priceOf(player, number),
    type: 'hired',
    color: 'gold',
    src: `${PICTURES}people/${number > 1 ? 'barbarian' : 'viking_helmet'}.png`,
    icon: 'hired',
  }));

function hire(player: Player, id: string) {
  const number = PACKS.find((each) => String(each) === id);
  if (!number) return refusal("This offer doesn't exist.");
  if (!canHire(player, number)) return refusal("You can't hire that many chieftains.");
  // In the next stage, a page that was reloaded may still offer the chieftain for free.
  const isStillFree = number === 1 && player.extraFields.ftue_key === 'hired_generals_buy';
  const cost = isStillFree ? 0 : priceOf(player, number);
  const paid = payFavorPoints(player, cost);
  if (!paid.txn) return paid;
  player.hired += number;
  finishStage(player, 'hired_generals');
  const msg = number > 1 ? `${number} chieftains now fight for you.` : 'A chieftain now fights for you.';
  return { txn: true, msg, count: player.hired, cost };
}

export const hiring = [
  answers({
    'do_hire_generals/:number': ({ player, text }, number) => {
      const offer_response = hire(player, number);
      return { offer_response, ...(text('from_tip_modal') && tipCard(player)) };
    },
    'generals_tip_modal/': ({ player }) => tipCard(player),
  }),
  extendAnswers({ 'load_offers_new/': ({ player }) => ({ offers: { generals: hiredOffers(player) } }) }),
].flat();

function tipCard(player: Player): TipAnswer {
  const { hired, allies } = player;
  const room = maxAlliesOf(player);
  const stats = clanArms(player);
  const [total, most] = [clanSize(player), room + MAX_HIRED];
  const weapons = Number(stats.max_weapons) - Number(stats.weapon_count);
  const soldiers = Number(stats.max_soldiers) - Number(stats.soldier_count);
  return {
    hired_count: hired,
    hired_max: MAX_HIRED,
    hired_percent: percent(hired, MAX_HIRED),
    can_hire: canHire(player, 3),
    target: 'do_hire_generals/3',
    friend_count: allies.size,
    friend_max: room,
    recruited_percent: percent(allies.size, room),
    can_recruit: !isClanFull(player),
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

whenVeteran((player) => {
  player.hired = MAX_HIRED;
});
