import { OrrinMobile } from '../../../application';
import { type Numeric, numberIn } from '../../../views/server-values';
import type { ZEPView } from '../../../views/zep-view';
import { playFlashAnimation } from '../flash';
import type { BattleRoyaleInventory, BattleRoyaleItem } from '../protocol';
import { wearOf } from './wear';

type Kind = BattleRoyaleItem['type'];
type Item = BattleRoyaleItem | null | undefined;

/** What the player carries: of each kind one item in use, and a bag. */
export class Inventory {
  constructor(
    private readonly match: ZEPView,
    /** Of a repair, in favor points; 0 where nothing is repaired. */
    private readonly price: () => Numeric | undefined,
  ) {}

  draw({ currentWeapon, currentArmor, ...bags }: BattleRoyaleInventory): void {
    this.drawBag('weapon', bags.weapons, bags.weaponCapacity);
    this.drawInUse('weapon', currentWeapon);
    this.drawInUse('armor', currentArmor);
    this.drawBag('armor', bags.armor, bags.armorCapacity);
  }

  update({ currentWeapon, currentArmor, ...bags }: BattleRoyaleInventory): void {
    this.updateInUse('weapon', currentWeapon);
    this.updateInUse('armor', currentArmor);
    this.updateBag('weapon', bags.weapons, bags.weaponCapacity);
    this.updateBag('armor', bags.armor, bags.armorCapacity);
  }

  // --- in use

  private drawInUse(type: Kind, item: Item): void {
    const vars = {
      item: item && lookOf(item),
      type,
      [type]: true,
      repair_purch: numberIn(this.price()) > 0,
      cost: this.price(),
    };
    const card = this.match.markup('battle_royale_inventory_equipped_item_template', 'battle_royale_game', vars);
    this.inUse(type).html(card);
    if (item) this.showWear(type, item);
  }

  private updateInUse(type: Kind, item: Item): void {
    if (!item) return;
    if (this.idInUse(type) === `${item.id}`) this.showWear(type, item);
    else this.drawInUse(type, item);
  }

  private showWear(type: Kind, item: BattleRoyaleItem): void {
    const { left, durabilityColor, cracks, metal } = wearOf(item);
    const card = this.inUse(type);
    card.children().attr('class', `plate br-${metal}`);
    card.find('.br-durability').attr('class', `br-durability durability_${item.id} ${durabilityColor}`);
    card.find('.br-durability > span').text(left);
    card
      .find(`#br_broken_${type}_overlay`)
      .css('opacity', 1 - left / 100)
      .toggleClass('broken', left === 0);
    card.find(`#br_broken_${type}_image_overlay`).attr('class', cracks);
    card.find('.br-game-repair').toggleClass('disabled', left >= 100);
  }

  private inUse = (type: Kind): JQuery => this.match.$(`#br_game_equipped_${type}`);

  private idInUse = (type: Kind): string | undefined => this.inUse(type).find('img').attr('data-item_id');

  // --- bags

  private drawBag(type: Kind, items: readonly Item[], capacity: Numeric): void {
    const slots = Array.from({ length: numberIn(capacity) }, (_, slot) => this.slot(type, slot, items?.[slot]));
    this.bag(type).html(slots.join(''));
  }

  /** Slots that show the same stay: a tap on them may be under way. */
  private updateBag(type: Kind, items: readonly Item[], capacity: Numeric): void {
    const slots = this.bag(type).children();
    if (slots.length !== numberIn(capacity)) {
      this.drawBag(type, items, capacity);
      return;
    }
    const shown = slots.get().map((slot) => slot.dataset.item_id ?? '');
    const inUse = this.idInUse(type) ?? '';
    // What was in use until now comes into the bag, and is no find.
    const isSwap = inUse !== '' && shown.includes(inUse);
    for (const [slot, id] of shown.entries()) {
      const item = items?.[slot];
      const left = item ? `${wearOf(item).left}` : '';
      if (`${item?.id ?? ''}` === id && slots[slot]?.dataset.left === left) continue;
      slots.eq(slot).replaceWith(this.slot(type, slot, item));
      const isNew = item && !isSwap && !shown.includes(`${item.id}`) && `${item.id}` !== inUse;
      if (isNew) playFlashAnimation(this.match.$(`#br_item_${type}_slot_${slot}_flash`), 'br-item-added-fade');
    }
  }

  private slot(type: Kind, id: number, item: Item): string {
    const vars = { id, type, item: item && lookOf(item) };
    return this.match.markup('battle_royale_inventory_slot_template', 'battle_royale_game', vars);
  }

  private bag = (type: Kind): JQuery => this.match.$(`#br_${type}_inventory`);
}

const lookOf = (item: BattleRoyaleItem) => ({
  ...item,
  ...wearOf(item),
  strength: OrrinMobile.formatNumber(item.strength),
});
