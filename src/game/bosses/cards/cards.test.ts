import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import type { GameServer } from '../../../testing/server';
import { inlineCard } from '../../application/navigation/screens';
import type { RaidShop } from '../raids/shop/answers';
import type { Requirement } from '../record';

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { 'load_quest/': { quests: [] }, 'do_location/4': { quests: [] } } });
});
const card = () => $('#inline_card_container').text();
const asked = () => server.requests.at(-1)?.path;

const LEVEL: Requirement = { title: 'Level 40', subtitle: 'You are 12', category: 'level', alt_path: 'lock.png' };
const PLACE: Requirement = { title: 'Whale Road', subtitle: 'Go there', category: 'location', alt_path: 'whale.png' };
const KEY: Requirement = { title: 'Old Key', subtitle: 'Lost', category: 'key', zone: 4 };

test.each([
  ['a place', [LEVEL, PLACE, KEY], 1, 'load_quest/'],
  ['a key', [PLACE, LEVEL, KEY], 2, 'do_location/4'],
])(
  'a missing requirement opens the place where it can be earned, here %s',
  async (_what, requirements, place, path) => {
    inlineCard().render('boss_requirements', requirements);
    expect($('.boss-requirement')).toHaveLength(2);
    await tap(`.boss-requirement[data-index="${place}"]`);
    expect([card(), asked()]).toEqual(['', path]);
  },
);

test('a missing raid key opens its location and closes the card', async () => {
  const key = { name: 'Old Key', image: 'key.png', count: 0, own: false, unlocked: false, zone: 3 };
  const keys = { key_0: key, key_1: { ...key, unlocked: true, zone: 4 }, key_2: key, key_3: key };
  server.answers['get_raid_boss_key_progress/'] = {
    name: 'Old Smoke',
    image: 'smoke.png',
    own_all: '0' as never,
    ...keys,
  };
  inlineCard().render('raid_boss');
  await server.idle();
  expect([$('.zone-travel-btn').length, $('.summon-boss-btn').length]).toEqual([1, 0]);
  await tap('.zone-travel-btn');
  expect([card(), asked()]).toEqual(['', 'do_location/4']);
});

test('players without a power attack see the next one', () => {
  const next_special_attack = { dataobject: { name: 'Boot', image: 'boot.png' }, attack_strength: 5, threshold: 3 };
  inlineCard().render('power_attack', { active_special_attack: [], next_special_attack } as object);
  expect(card()).toMatch(/Boot.*\+5.*\+0.*3 friends required/s);
});

const shopWith = (tokens: number): RaidShop => {
  const offer = { offer_type: 'item', cost: 5, can_buy: true, item: { title: 'Oar', image: 'oar.png' } };
  const offers = [1, 2, 3].map((offer_id) => ({ ...offer, offer_id }));
  return {
    time_rem: 60,
    tokens,
    banner_bg: '',
    tiers: [
      { tier: 1, offers },
      { tier: 2, offers: [{ ...offer, offer_id: 4 }] },
    ],
  };
};

test('the raid shop charges a purchase once, marks the bought item, and shows why a purchase failed', async () => {
  server.answers['raid_shop_purchase/item/4'] = { raid_shop: shopWith(2) };
  server.answers['raid_shop_purchase/item/1'] = { msg: 'Too few tokens.' };
  server.answers['load_bosses_new/raid'] = { raid_shop: shopWith(1) };
  inlineCard().render('render_raid_shop', { data: shopWith(7) });
  await tap('[data-offer_id="4"]');
  expect($('.raid-offer').index($('.bought').parent())).toBe(3);
  expect($('.facts').text()).toContain('2');
  await tap('[data-offer_id="1"]');
  expect($('#game_container').text()).toContain('Too few tokens.');
  // Some tokens were spent on another device.
  expect([$('.facts .text-gold').text(), $('.bought').length]).toEqual(['1', 0]);
  // If the event is over, the shop stays as it is.
  server.answers['load_bosses_new/raid'] = { raid_shop: [] as never };
  await tap('[data-offer_id="1"]');
  expect([$('.facts .text-gold').text(), $('[data-offer_id]').length]).toEqual(['1', 4]);
});
