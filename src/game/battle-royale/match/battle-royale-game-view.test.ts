/*
 * Plays a match over a fake socket and checks what the view shows and what it sends. `openMatch`
 * runs before each test: it starts the game, renders the view and answers its first events.
 * `begin` then delivers the full state, and `playerIs`, `carries` or plain socket events change it
 * as the match goes on. In the other direction, `sentEvents` hands over what the view has sent
 * since the last call. The helpers share `match` and `socket`, which each `openMatch` replaces.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type FakeSocket, serveChat } from '../../../testing/chat';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { idle } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { MatchData } from '../answers';
import type { BattleRoyaleGameView } from './battle-royale-game-view';
import type { BattleRoyaleItem, BattleRoyalePlayer, BattleRoyaleTarget } from './protocol';

let match: BattleRoyaleGameView;
let socket: FakeSocket;

const item = (id: string, more: Partial<BattleRoyaleItem> = {}): BattleRoyaleItem => ({
  ...{ id, type: 'weapon', name: `Axe ${id}`, image: '', strength: 4, quality: 1, durabilityPercent: 100 },
  ...more,
});

/**
 * Item 1 is in use and the bag is empty, so a test that needs something in the bag has to put it
 * there. Numbers come partly as text, such as the armour capacity '2', and the view has to take
 * both.
 */
const INVENTORY: BattleRoyalePlayer['inventory'] = {
  ...{ weapons: [], armor: [], weaponCapacity: 4, armorCapacity: '2', currentWeapon: item('1'), currentArmor: null },
  currentVehicle: { name: 'Boat', image: '', runDuration: 10 },
  evading: { state: 0, timeRemaining: 0 },
};

const KARI: BattleRoyalePlayer = {
  ...{ id: '1n', gameId: 'isle', health: '80', maxHealth: '100', vitality: 50, maxVitality: 100 },
  ...{ medkitCount: 3, vitalityBoost: '1', medKitsPurchased: '0', medkitPurchaseCap: '3', vitalityCap: 3 },
  ...{ canPoisonPlayer: false, lootchestCount: 0, killedPlayerData: [], rivalList: ['3n'], inventory: INVENTORY },
};

/**
 * A target has no name of its own. The name in its row contains the number that `begin` assigns to
 * the id.
 */
const target = (id: string, more: Partial<BattleRoyaleTarget> = {}): BattleRoyaleTarget => ({
  ...{ id, health: 50, healthPercent: '50', isEvading: false, isPinata: false },
  ...more,
});
const DEAD = { health: '0' };

const COSTS: MatchData['cost_values'] = {
  medkit_buy: 1,
  vitality_buy: '0',
  medkit: 2,
  vitality: 2,
  runaway: 20,
  repair: '1',
};

async function openMatch(data: Partial<MatchData> = {}): Promise<void> {
  const { device, sockets } = serveChat();
  await startGame({ device });
  match = OrrinMobile.framework.getPersistentView(
    'battle_royale_game_view',
    'BattleRoyaleGameView',
  ) as BattleRoyaleGameView;
  // The test's data is spread last, so it can add to the defaults or replace them, as with
  // `xp_payouts`.
  match.init({ sr: 'signed', cost_values: COSTS, ...data });
  match.render();
  await idle();
  // The view opens its socket asynchronously, so there is none to find before `idle`. The address
  // picks out the one that belongs to the match.
  socket = sockets.find(({ address }) => address.endsWith('/royale')) as FakeSocket;
  socket.says('connect');
  socket.says('getGamePlayerResponse', { gameId: 'isle', id: '1n' });
}

/**
 * A `startTimeRemaining` of 0 means that the match is already running. A larger value, in
 * milliseconds, starts the countdown.
 */
function begin(targets: BattleRoyaleTarget[], player: Partial<BattleRoyalePlayer> = {}, startTimeRemaining = 0): void {
  // '3n' gives 3, the number in 'Norrik 3'.
  const numbers = Object.fromEntries(targets.map(({ id }) => [id, Number.parseInt(id, 10)]));
  const fightList = { activePlayers: 12, totalPlayers: 12, targets, targetsNumHash: numbers };
  socket.says('getGameStateResponse', { player: { ...KARI, ...player }, fightList, startTimeRemaining });
  // Drops what the view sent while the match was opening, so that `sentEvents` begins with the
  // test's own taps.
  socket.heard.length = 0;
}
/**
 * Builds on `KARI`, not on the last update, so fields left out return to the values there. After
 * `playerIs({ health: 0 })`, for example, a call to `carries` would send the health '80' again.
 */
const playerIs = (player: Partial<BattleRoyalePlayer>) =>
  socket.says('gameStateDiff', { player: { ...KARI, ...player } });
const carries = (inventory: Partial<typeof INVENTORY>) => playerIs({ inventory: { ...INVENTORY, ...inventory } });
/**
 * `splice(0)` empties the list, so each call returns only newer events. The entry skipped in the
 * middle is the signed request.
 */
const sentEvents = () => socket.heard.splice(0).map(([event, , payload]) => [event, payload]);
const chosen = () => text('.selected h3');

beforeEach(() => openMatch());
afterEach(() => {
  // Also takes back the date that a test has moved with `setSystemTime`.
  vi.useRealTimers();
  match.cleanup();
});

test('taps and arrows only select living targets', async () => {
  begin([target('2n', DEAD), target('3n'), target('4n', DEAD), target('5n')]);
  // 2n is dead, so the selection starts at 3n. The arrow then passes over 4n for the same reason.
  expect(chosen()).toBe('Norrik 3');
  await tap('#br_game_select_down');
  expect(chosen()).toBe('Norrik 5');
  // No living target follows 5n, so the selection stays where it is.
  await tap('#br_game_select_down');
  await tap('.br-game-target-row');
  expect(chosen()).toBe('Norrik 5');
  await tap('#br_game_attack');
  expect(sentEvents()).toEqual([['attackPlayer', { fromId: '1n', targetId: '5n' }]]);
});

test('a kill shows its rewards and selects the nearest living target', async () => {
  begin([target('2n'), target('3n'), target('4n'), target('5n')]);
  const kills = (id: string, rewards: object) => socket.says('playerKilledResponse', { id, isPinata: false, rewards });
  await tap('#br_game_select_down');
  // Amounts of 0 are left out of the text, '1' counts like 1, and items are counted by the length
  // of their list.
  kills('2n', { items: [{}], medkits: '1', lootchests: 0 });
  // This kills the selected target. 2n is already dead, so 4n is the nearest one alive.
  kills('3n', { items: [], medkits: 0, lootchests: 2 });
  expect(texts('.dead_player')).toEqual(['You Win +1 Med Kits, +1 Items', 'You Win +2 Loot Chests']);
  expect(chosen()).toBe('Norrik 4');
  // 4n dies without a kill response, so its row disappears. 2n and 3n were the player's own kills,
  // and their reward rows stay although the update reports them dead again. The null entry has to
  // be skipped.
  socket.says('gameStateDiff', { targets: [target('2n', DEAD), target('3n', DEAD), null, target('4n', DEAD)] });
  expect(texts('#br_game_fight_list_container h3')).toEqual(['You Win', 'You Win', 'Norrik 5']);
  socket.says('gameStateDiff', { targets: [target('5n', DEAD)] });
  // No living target is left, so the attack must not send anything.
  await tap('#br_game_attack');
  expect(sentEvents()).toEqual([]);
});

test('a pinata appears in the list, and disappears when it is empty', () => {
  begin([target('2n')]);
  const pinata = target('9p', { isPinata: true });
  // Both ids are new to the list, but only the pinata gets a row. An ordinary target that the full
  // state didn't contain is ignored.
  socket.says('gameStateDiff', { targets: [pinata, target('7n')] });
  expect(texts('#br_game_fight_list_container h3')).toEqual(['Norrik 2', 'Loot Pinata!']);
  socket.says('gameStateDiff', { targets: [{ ...pinata, ...DEAD }] });
  expect(texts('#br_game_fight_list_container h3')).toEqual(['Norrik 2']);
});

test('a pinata that returns can be attacked again', async () => {
  begin([target('2n'), target('9p', { isPinata: true })]);
  const ends = () => socket.says('playerKilledResponse', { id: '9p', isPinata: true, rewards: {} });
  // Sorted, because the test is about which rows exist and not about their order.
  const rows = () => texts('#br_game_fight_list_container h3').sort();
  ends();
  expect(rows()).toEqual(['Norrik 2', 'PINATA DROP!']);
  socket.says('gameStateDiff', { targets: [target('9p', { isPinata: true })] });
  // The drop keeps its row while the same id gets a new one. From here two rows belong to 9p, and
  // the tap, the attack and the next kill have to reach the living one.
  expect(rows()).toEqual(['Loot Pinata!', 'Norrik 2', 'PINATA DROP!']);
  await tap('.br-game-target-row.pinata');
  await tap('#br_game_attack');
  expect(sentEvents()).toEqual([['attackPlayer', { fromId: '1n', targetId: '9p' }]]);
  ends();
  expect(rows()).toEqual(['Norrik 2', 'PINATA DROP!', 'PINATA DROP!']);
});

test('missing fields of an update keep their values, and negative health shows as 0', () => {
  begin([target('2n'), target('3n', { isEvading: true })]);
  // Both entries are partial. 2n comes without `isEvading`, and 3n isn't mentioned at all, so 3n
  // goes on evading and one other row remains. The maximum values of 100 survive in the same way.
  socket.says('gameStateDiff', { player: { id: '1n', health: -5 }, targets: [{ id: '2n', healthPercent: 20 }] });
  expect(match.$('.br-game-target-row:not(.evading)').length).toBe(1);
  expect(texts('.br-vitals p')).toEqual(['0/100', '50/100']);
  expect(match.$('#br_health_bar')[0]?.style.width).toBe('0%');
});

test("the bar shows the payout for the player's current place, until they are dead", async () => {
  // Place 1 is worth '19,500' and place 20 '500', in steps of 1,000. The amounts are text with
  // separators, so the view has to parse them before it can compare or shorten them.
  const places = Array.from({ length: 20 }, (_, i) => [i + 1, (20_500 - 1000 * (i + 1)).toLocaleString('en')]);
  await openMatch({ xp_payouts: Object.fromEntries(places) });
  const payout = () => [text('#br_xp_payout_now'), match.$('.br-xp-payout-progress-bar-inner')[0]?.style.width];
  expect(payout()).toEqual(['500 XP', '0%']);
  expect(text('.br-payouts')).toBe('500 XP 19.50k XP');
  begin([target('2n')]);
  const remain = (activePlayers: number) => socket.says('targetKilledResponse', { activePlayers, totalPlayers: 20 });
  remain(5);
  // With 5 players alive the current place is 5, worth 20,500 − 5,000 = 15,500. That is 15 of the
  // 19 steps from place 20 up to place 1, or 78.9%, shown as 78%.
  expect(payout()).toEqual(['15.50k XP', '78%']);
  expect(text('#br_body_count_stats')).toBe('5 / 20');
  playerIs({ health: 0 });
  remain(2);
  // Place 2 would be worth 18,500, but the dead no longer move up as others die.
  expect(payout()).toEqual(['15.50k XP', '78%']);
  // A new rendering must keep the payout as well, so it can't be derived again from the number of
  // players left.
  match.render();
  expect(payout()).toEqual(['15.50k XP', '78%']);
});

test('a match shows the countdown to its start, and when its connection is lost', () => {
  const overlay = () => text('#br_start_timer_overlay:not(.hide)');
  expect(overlay()).toBe('Connecting...');
  // Faked before `begin`, because a countdown started on real timers wouldn't follow
  // `advanceTimersByTime`.
  vi.useFakeTimers();
  begin([target('2n')], {}, 3500);
  // Seconds are rounded down: 3.5 shows 3, and 1.5 shows 1. After three seconds the remaining 0.5
  // gives 0, and the overlay is hidden.
  expect(overlay()).toBe('Match begins in: 3');
  vi.advanceTimersByTime(2000);
  expect(overlay()).toBe('Match begins in: 1');
  // An empty update in the middle of the countdown must not disturb it.
  socket.says('gameStateDiff', {});
  vi.advanceTimersByTime(1000);
  expect(overlay()).toBe('');
  socket.says('disconnect');
  expect(overlay()).toBe('Connecting...');
});

test('new items in the bag are highlighted, but not one that was equipped before', async () => {
  begin([target('2n')], { inventory: { ...INVENTORY, weapons: [item('2')] } });
  const finds = () =>
    match
      .$('.br-item-added-fade')
      .get()
      .map(({ id }) => id);
  const slots = () =>
    match
      .$('#br_weapon_inventory > *')
      .get()
      .map(({ dataset }) => dataset.item_id);
  // Slot 3 is empty, so this tap sends nothing. Slot 0 holds item 2, the only one that is
  // requested.
  await tap('#br_game_weapon_item_slot_3');
  await tap('#br_game_weapon_item_slot_0');
  expect(sentEvents()).toEqual([['equipItem', { itemId: '2' }]]);
  // The swap puts item 1 into the bag. It is new there, but the player was holding it before, so
  // it isn't highlighted.
  carries({ weapons: [item('1')], currentWeapon: item('2') });
  expect([slots(), finds()]).toEqual([['1', '', '', ''], []]);
  carries({ weapons: [item('1'), item('3')], currentWeapon: item('2') });
  // Slots count from 0, so item 3 is highlighted in slot 1. The capacity of 4 fills the bag up
  // with empty slots.
  expect([slots(), finds()]).toEqual([['1', '3', '', ''], ['br_item_weapon_slot_1_flash']]);
  carries({ weapons: [item('1', { durabilityPercent: 40 }), item('3')], currentWeapon: item('2') });
  expect(text('#br_game_weapon_item_slot_0')).toContain('(40%)');
});

// Colours and cracks change at different points: 55 is still green but already cracked, and 10 has
// the same cracks as 0 without being red. Of these values, only 0 turns the metal from `br-bronze`
// to `br-crimson`.
test.each([
  [100, 'br-durability-green', '', 'br-bronze'],
  ['55', 'br-durability-green', 'img-1', 'br-bronze'],
  [40, 'br-durability-orange', 'img-2', 'br-bronze'],
  [10, 'br-durability-orange', 'img-3', 'br-bronze'],
  [0, 'br-durability-red', 'img-3', 'br-crimson'],
])(
  'an item with a durability of %s%% has the matching colours and cracks',
  (durabilityPercent, colour, crack, metal) => {
    begin([target('2n')]);
    carries({ currentWeapon: item('1', { durabilityPercent }) });
    const classes = ['.br-durability', '#br_broken_weapon_image_overlay', '#br_game_equipped_weapon > *'];
    // Reads the last class of each element, so the class that varies has to come last. Without
    // cracks the overlay's class is empty, and splitting that gives an empty text, not undefined.
    const looks = classes.map((selector) => match.$(selector).attr('class')?.split(' ').at(-1));
    expect(looks).toEqual([colour, crack, metal]);
    expect(text('#br_item_eqd_durability_1')).toBe(`${durabilityPercent}`);
  },
);

test('a worn item can be repaired, and two quick taps pay once', async () => {
  begin([target('2n')]);
  const button = '#br_equipped_item_repair_weapon';
  expect(match.$(button).hasClass('disabled')).toBe(true);
  carries({ currentWeapon: item('1', { durabilityPercent: '99' }) });
  expect(match.$(button).hasClass('disabled')).toBe(false);
  await tap(button);
  await tap(button);
  // The server hasn't answered between the taps, so the view itself has to hold back the second
  // request.
  expect(sentEvents()).toEqual([['initRepairItem', { itemId: '1' }]]);
});

// Several states can apply at once, and the cases fix which one wins. Low health at 20 beats
// poison, while at 26 poison is shown, even though vitality is at 50. The opacity grows as the
// value falls: vitality 50 of 100 gives 0.5, and health 20 of 100 gives 0.8.
test.each([
  ['br-poison-glow-overlay', '1', { canPoisonPlayer: '1' as never, health: 26 }],
  ['br-vitality-glow-overlay', '0.5', { canPoisonPlayer: '0' as never, health: 51 }],
  ['br-health-low-glow-overlay', '0.8', { canPoisonPlayer: true, health: '20' }],
  ['', '0', { health: 100, vitality: 100 }],
])('the glow around the targets has the class "%s" and the opacity %s', (name, opacity, vitals) => {
  begin([target('2n')]);
  playerIs(vitals);
  const glow = match.$('#br_vitals_glow_overlay');
  expect([glow.attr('class'), glow[0]?.style.opacity]).toEqual([name, opacity]);
});

test('two quick taps request one med kit, and the panel closes at the limit', async () => {
  begin([target('2n')]);
  await tap('#br_game_medkit_buy');
  expect(text('#br_slide_up_panel_content')).toContain('0/3 Med Kits purchased. Buy Med Kit 2 FP');
  await tap('#br_game_medkit_init_purch');
  await tap('#br_game_medkit_init_purch');
  expect(sentEvents()).toEqual([['canPlayerBuyMedkit', {}]]);
  socket.says('gameError', { gameId: 'isle', message: 'You need more Favor Points.' });
  expect(text('#br_slide_up_panel_content')).toContain('You need more Favor Points.');
  // Moves only the date, as timers aren't faked here. After 600 ms the next tap no longer counts
  // as a repeat. The list of events was emptied above, so the one found below is new.
  vi.setSystemTime(Date.now() + 600);
  await tap('#br_game_medkit_init_purch');
  expect(sentEvents()).toEqual([['canPlayerBuyMedkit', {}]]);
  const isOpen = () => !match.$('#br_slide_up_panel_content').prop('inert');
  // `KARI` starts with 3 med kits, so 5 shows +2, and the later fall from 5 to 1 shows -4. Two of
  // three purchases leave the panel open, and the third closes it.
  playerIs({ medKitsPurchased: 2, medkitCount: 5 });
  expect([isOpen(), text('#br_medkit_purchased_count'), text('#br_added_medkit_flash')]).toEqual([true, '2', '+2']);
  playerIs({ medKitsPurchased: 3, medkitCount: 1 });
  expect([isOpen(), text('#br_added_medkit_flash')]).toEqual([false, '-4']);
  // The panel still opens at the limit, but only to explain it: the button is disabled.
  await tap('#br_game_medkit_buy');
  expect(text('#br_slide_up_panel_content')).toContain('You have maxed out Med Kit purchases!');
  expect(match.$('#br_game_medkit_init_purch').hasClass('disabled')).toBe(true);
});

test('the panel counts down the evade time and the cooldown, and then closes', async () => {
  begin([target('2n')]);
  vi.useFakeTimers();
  await tap('#br_game_runaway');
  await tap('#br_game_init_runaway');
  expect(sentEvents()).toEqual([['runaway', {}]]);
  // A closed panel stays in the page and is only moved away by its class. The selector then finds
  // nothing, so the text is empty.
  const shown = () => text('#br_slide_up_panel_content:not(.translate-y-200) .note');
  // State 1 is the evade time and state 2 the cooldown, both in milliseconds. After one second 3.5
  // seconds are left, shown as 4: this timer rounds up, unlike the countdown to the start.
  carries({ evading: { state: '1', timeRemaining: 4500 } });
  vi.advanceTimersByTime(1000);
  expect(shown()).toBe('Evade time: 4 seconds');
  vi.advanceTimersByTime(9000);
  // Ten seconds have passed for an evade time of 4.5. The text stops at 0 instead of going
  // negative, and the panel stays open for the cooldown.
  expect(shown()).toBe('Evade time: 0 seconds');
  carries({ evading: { state: 2, timeRemaining: '65000' } });
  vi.advanceTimersByTime(1000);
  // 65 seconds less one are 64, or 1:04. Another 64 bring the cooldown to 0, and this time the
  // panel closes.
  expect(text('#br_runaway_timer')).toBe('1:04');
  expect(text('#br_runaway_desc')).toBe('Cool down period:');
  vi.advanceTimersByTime(64_000);
  expect(shown()).toBe('');
});

test('going back closes the panel first, and then asks whether to leave the match', async () => {
  begin([target('2n')]);
  await tap('#br_game_runaway');
  // Each step back undoes one layer. The first closes the panel without asking anything, and the
  // second, with no panel open, brings up the question.
  OrrinMobile.revertContext();
  expect(match.$('#br_slide_up_panel_content').prop('inert')).toBe(true);
  expect(text('.card')).toBe('');
  OrrinMobile.revertContext();
  expect(text('.card')).toContain('Leave Match?');
  // Neither opening the panel nor going back has sent anything: running away takes a tap inside
  // the panel, and leaving still waits for the player's answer.
  expect(sentEvents()).toEqual([]);
});
