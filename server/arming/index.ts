import type { Kind, Loadout, LoadoutAnswer, OwnedItem, Slot } from '../../src/game/arming/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { armedStrength, armStrongest, armsOf, isSlotOpen, SLOT_NAMES, SLOTS, WARRIOR_LEVEL } from '../world/arms';
import { armRecord, ITEMS, type Item, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { table } from '../world/table';

/** The profile has a word of its own for weapons. */
const KINDS: Record<Kind | 'weapon', Item['kind']> = { weapons: 'weapon', weapon: 'weapon', soldier: 'soldier' };
const EMPTY = { weapon: 'unarmed_weapon', soldier: 'unarmed_soldier' };

/** What shall be strongest. Any other word means all together. */
const STRENGTHS: Record<string, (item: Item) => number> = table({
  attack: ({ attack }) => attack,
  defense: ({ defence }) => defence,
});

export const arming = answers({
  'load_arming/': ({ player }) => ({ arm: loadoutRecord(player), loadout_in_use: `${player.loadout}` }),
  'toggle_loadout_and_get_arming_data/:loadout/:kind': ({ player }, loadout, kind) => use(player, loadout, kind),
  'load_arming_data/:kind': ({ player }, kind) => ({ data: owned(player, kind) }),
  'do_arm_item/:item/:replaced': ({ player }, item, replaced) => {
    const msg = item === '0' ? empty(player, replaced) : arm(player, item, replaced);
    return msg ? refusal(msg) : { arm: loadoutRecord(player) };
  },
  'auto_loadout/:strength': ({ player }, strength) => {
    armStrongest(player, STRENGTHS[strength]);
    return { arm: loadoutRecord(player) };
  },
  'auto_loadout/:strength/true': ({ player }) => {
    player.loadouts[player.loadout] = {};
    return { arm: loadoutRecord(player) };
  },
});

function use(player: Player, loadout: string, kind: string): LoadoutAnswer {
  if (!player.loadouts[Number(loadout)]) return refusal('There are three loadouts. You have looked.');
  player.loadout = Number(loadout);
  return { arming_array: { arm: loadoutRecord(player) }, arming_data: { data: owned(player, kind) } };
}

/** Says what is wrong, if anything is. */
function arm(player: Player, id: string, replaced: string): string | undefined {
  const item = ownedBy(player).find((own) => own === id);
  if (!item) return 'You would have to own it first.';
  const arms = armsOf(player);
  if (Object.values(arms).includes(item)) return 'You carry that one already.';
  const { kind } = ITEMS[item];
  const slot = SLOT_NAMES.find((name) => SLOTS[name] === kind && (arms[name] ?? '0') === replaced);
  if (!slot) return 'There is no hand free for it.';
  if (!isSlotOpen(slot, player)) return `Warriors follow you from level ${WARRIOR_LEVEL} on.`;
  player.loadouts[player.loadout] = { ...arms, [slot]: item };
  return undefined;
}

function empty(player: Player, id: string): string | undefined {
  const arms = armsOf(player);
  const slot = SLOT_NAMES.find((name) => arms[name] === id);
  if (!slot) return 'Nobody there carries that.';
  player.loadouts[player.loadout] = { ...arms, [slot]: undefined };
  return undefined;
}

const ownedBy = ({ items }: Player): ItemId[] => (Object.keys(items) as ItemId[]).filter((id) => items[id]);

// --- as the client draws it

function loadoutRecord(player: Player): Loadout {
  const { attack: att, defence: def } = player;
  const { attack, defence } = armedStrength(player);
  const arms = armsOf(player);
  const slots = SLOT_NAMES.map((name) => slotRecord(SLOTS[name], isSlotOpen(name, player), arms[name]));
  const data = [{ i_data: slots.slice(0, 3) }, { i_data: slots.slice(3) }];
  return { att, def, t_att: att + attack, t_def: def + defence, data };
}

function slotRecord(kind: Item['kind'], open: boolean, id?: ItemId): Slot {
  const type = open ? kind : 'lock';
  if (id) return { ...armRecord(id), type };
  return { id: '0', name: 'Empty Slot', src: `${PICTURES}inventory/${EMPTY[kind]}.png`, att: 0, def: 0, type };
}

/** The strongest in attack first. */
const owned = (player: Player, kind: string): OwnedItem[] =>
  ownedBy(player)
    .filter((id) => ITEMS[id].kind === KINDS[kind as Kind])
    .sort((one, other) => ITEMS[other].attack - ITEMS[one].attack)
    .map((id) => ({ ...armRecord(id), count: player.items[id] }));
