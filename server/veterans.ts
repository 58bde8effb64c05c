// Newcomers who have been here for a hundred days: whatever fills up with time is full.
import { passOf } from './battle-pass/rules';
import { detailsOf } from './factions/details';
import { postMessage } from './factions/news';
import { feudWith, remember } from './fights/feuds';
import { feats } from './fights/rules';
import { PICTURES } from './hosts/addresses';
import { send } from './letters/boxes';
import { ANSWERS, readChoice } from './letters/words';
import { tally } from './profiles/tally';
import { PLACES } from './quests/places';
import { journal, STARS } from './quests/rules';
import { sendBoost } from './refills/boosts';
import { estate, MOST } from './shop/land';
import { UNITS, type UnitId } from './shop/land-units';
import { addToCircle } from './social/circle';
import { giveGift } from './social/gifts';
import { MAX_HIRED } from './social/hiring';
import { invitesOf } from './social/invites';
import { keep, type World, whenWelcomed } from './world';
import { allAchievements, earn } from './world/achievements';
import { befriend, maxAlliesOf } from './world/allies';
import { armStrongest } from './world/arms';
import { beginWith, VETERAN } from './world/beginning';
import { addChieftain } from './world/chieftains';
import { DAY, HOUR, now } from './world/clock';
import { foundGuild, joinGuild } from './world/guilds';
import { ITEMS, type Item, type ItemId } from './world/items';
import { payIncome } from './world/money';
import { NEIGHBOURS } from './world/people';
import type { Player } from './world/player';

const AGE = 100 * DAY;

const NAMES = ['Arnora', 'Bork', 'Dalla', 'Egil', 'Finna', 'Grim', 'Hallgerd', 'Ingolf', 'Jora', 'Kol', 'Steinvor'];
const BYNAMES = [
  'Flat-Nose',
  'the Unready',
  'Hay-Boots',
  'Thin-Hair',
  'of the Nine Unpaid Debts',
  'Sleeps-on-Watch',
  'Butter',
  'the Other',
  'Ox-Stumbler',
  'Deep-in-Thought',
];
/** Whose things the player has come by. */
const FORMER = ['Bork', 'Egil', 'Finna', 'Hallgerd', 'Kol', 'Thorbjorg'];

const THINGS = Object.entries<Item>(ITEMS);

/** There are more people by then, and more things. */
const grown = keep((world: World) => {
  const names = BYNAMES.flatMap((byname) => NAMES.map((name) => `${name} ${byname}`));
  const settlers = names.map((name, index) => {
    const { picture = '', items = [] } = NEIGHBOURS[index % NEIGHBOURS.length] ?? {};
    return { name, picture, items, level: 20 + ((index * 7) % 90) };
  });
  world.addNeighbours(settlers);
  const things = THINGS.flatMap(([id, item]) =>
    FORMER.map((owner, index): [string, Item] => [
      `${id}_${index}`,
      {
        ...item,
        name: `${owner}'s ${item.name}`,
        cost: undefined,
        upkeep: undefined,
        attack: item.attack + 11 * index,
      },
    ]),
  );
  Object.assign(ITEMS, Object.fromEntries(things));
  return { things: Object.keys(ITEMS) as ItemId[] };
});

whenWelcomed((player, world) => {
  if (!world.hasVeterans) return;
  const { things } = grown(world);
  Object.assign(player, { since: now() - AGE, hired: MAX_HIRED });
  Object.assign(player.energy, { max: 1250 });
  Object.assign(player.stamina, { max: 480 });
  Object.assign(player.health, { max: 2600 });
  for (const meter of [player.energy, player.stamina, player.health]) meter.refill();
  for (const [index, id] of things.entries()) player.gainItem(id, 1 + (index % 3));
  armStrongest(player);

  const others = world.neighbours.filter((neighbour) => !player.allies.has(neighbour)).reverse();
  const allies = others.splice(0, maxAlliesOf(player) - player.allies.size);
  for (const ally of allies) befriend(player, ally);
  meet(player, allies, others);
  lead(player, world, allies);
  remind(player);
  // What came in by all this was spent.
  payIncome(player);
  beginWith(player, { ...VETERAN, ...world.beginning });
});

/** What comes from others waits for the player. */
function meet(player: Player, allies: Player[], others: Player[]): void {
  for (const ally of allies.slice(0, 5)) {
    addToCircle(player, ally);
    addChieftain(player, ally);
    for (const kind of ['energy', 'stamina'] as const) sendBoost(ally, player, kind);
  }
  for (const ally of allies.slice(0, 40)) giveGift(ally, player, 'knife');
  for (const [index, ally] of allies.slice(0, 60).entries()) {
    const at = now() - (60 - index) * HOUR;
    send({ from: ally, to: player, kind: 'squad', text: ANSWERS[index % ANSWERS.length] ?? '', at });
  }
  for (const [index, other] of others.entries()) {
    invitesOf(player).set(other, now() - index * HOUR);
    send({ from: other, to: player, kind: 'public', text: readChoice('0,1:1,3:2,0'), at: now() - index * HOUR });
    for (let fights = 0; fights < 130; fights++) remember(player, other, fights % 3 > 0);
    feudWith(player, other).came = now();
  }
}

/** A guild without a free place, and a board that everybody writes on. Who is in a war already stays there. */
function lead(player: Player, world: World, allies: Player[]): void {
  const about = { name: 'The Hundred Days and Nights', tag: 'WWWW', flag: `${PICTURES}flags/gold_boar.png` };
  const guild = player.guild ?? foundGuild(world, player, about);
  const hall = detailsOf(guild);
  const free = allies.filter((ally) => !ally.guild);
  for (const ally of free.splice(0, hall.capacity - guild.members.size)) joinGuild(ally, guild);
  for (const ally of free.splice(0, 12)) hall.applicants.set(ally, now() - HOUR);
  for (const [index, from] of [...guild.members].entries()) {
    postMessage(guild, { from, text: ANSWERS[index % ANSWERS.length] ?? '' });
  }
}

/** What the player has done in that time, which was told long ago. */
function remind(player: Player): void {
  for (const { id } of allAchievements()) earn(player, id, '');
  player.alerts = [];
  for (const { quests, times } of PLACES) {
    for (const { id } of quests) journal(player).done.set(id, STARS * times);
  }
  passOf(player).experience = 1900;
  for (const unit of Object.keys(UNITS) as UnitId[]) {
    estate(player).owned.set(unit, MOST);
    estate(player).levels.set(unit, 9);
  }
  for (const [index, deed] of Object.keys(tally(player)).entries()) {
    Object.assign(tally(player), { [deed]: 1_234_567 + 1_111 * index });
  }
  Object.assign(feats(player), { wins: 1_234_567, losses: 234_567, kills: 123_456 });
}
