import type { Kind, Loadout, LoadoutAnswer, OwnedItem, Slot } from '../../src/game/arming/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { armedStrength, armStrongest, armsOf, isSlotOpen, SLOT_NAMES, SLOTS, WARRIOR_LEVEL } from '../world/arms';
import { armRecord, ITEMS, type Item, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { table } from '../world/table';

/** Kinds by the client's names. The profile has another name for weapons. */
const KINDS: Record<Kind | 'weapon', Item['kind']> = { weapons: 'weapon', weapon: 'weapon', soldier: 'soldier' };
const EMPTY = { weapon: 'unarmed_weapon', soldier: 'unarmed_soldier' };

/** Values by which the client can choose the strongest items. All other names stand for the sum of both. */
const STRENGTHS: Record<string, (item: Item) => number> = table({
  attack: ({ attack }) => attack,
  defense: ({ defence }) => defence,
});

export const arming = answers({
  'load_arming/': ({ player }) => ({ arm: loadoutRecord(player), loadout_in_use: `${player.loadout}` }),
  'toggle_loadout_and_get_arming_data/:loadout/:kind': ({ player }, loadout, kind) =>
    switchLoadout(player, loadout, kind),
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

function switchLoadout(player: Player, loadout: string, kind: string): LoadoutAnswer {
  if (!player.loadouts[Number(loadout)]) return refusal('You only have three loadouts.');
  player.loadout = Number(loadout);
  return { arming_array: { arm: loadoutRecord(player) }, arming_data: { data: owned(player, kind) } };
}

/** Arms an item. Returns the reason if that isn't possible. */
function arm(player: Player, id: string, replaced: string): string | undefined {
  const item = ownedBy(player).find((own) => own === id);
  if (!item) return "You don't own this item.";
  const arms = armsOf(player);
  if (Object.values(arms).includes(item)) return "You've already armed this item.";
  const { kind } = ITEMS[item];
  const slot = SLOT_NAMES.find((name) => SLOTS[name] === kind && (arms[name] ?? '0') === replaced);
  if (!slot) return 'You have no free slot for this item.';
  if (!isSlotOpen(slot, player)) return `You can arm warriors from level ${WARRIOR_LEVEL} on.`;
  player.loadouts[player.loadout] = { ...arms, [slot]: item };
  return undefined;
}

function empty(player: Player, id: string): string | undefined {
  const arms = armsOf(player);
  const slot = SLOT_NAMES.find((name) => arms[name] === id);
  if (!slot) return "This item isn't armed.";
  player.loadouts[player.loadout] = { ...arms, [slot]: undefined };
  return undefined;
}

const ownedBy = ({ items }: Player): ItemId[] => (Object.keys(items) as ItemId[]).filter((id) => items[id]);

// --- answers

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

/** Returns the player's items of a kind, strongest attack first. */
const owned = (player: Player, kind: string): OwnedItem[] =>
  ownedBy(player)
    .filter((id) => ITEMS[id].kind === KINDS[kind as Kind])
    .sort((one, other) => ITEMS[other].attack - ITEMS[one].attack)
    .map((id) => ({ ...armRecord(id), count: player.items[id] }));
