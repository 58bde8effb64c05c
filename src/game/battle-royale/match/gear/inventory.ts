import { OrrinMobile } from '../../../application';
import { type Numeric, numberIn } from '../../../views/server-values';
import type { ZEPView } from '../../../views/zep-view';
import { playFlashAnimation } from '../flash';
import type { BattleRoyaleInventory, BattleRoyaleItem } from '../protocol';
import { wearOf } from './wear';

type Kind = BattleRoyaleItem['type'];
type Item = BattleRoyaleItem | null | undefined;

/** The player's weapons and armor: one equipped item and a bag for each. */
export class Inventory {
  constructor(
    private readonly match: ZEPView,
    /** Returns the price of a repair in favor points. 0 means that repairs aren't for sale. */
    private readonly repairPrice: () => Numeric | undefined,
  ) {}

  draw({ currentWeapon, currentArmor, ...bags }: BattleRoyaleInventory): void {
    this.drawBag('weapon', bags.weapons, bags.weaponCapacity);
    this.drawEquipped('weapon', currentWeapon);
    this.drawEquipped('armor', currentArmor);
    this.drawBag('armor', bags.armor, bags.armorCapacity);
  }

  update({ currentWeapon, currentArmor, ...bags }: BattleRoyaleInventory): void {
    this.updateEquipped('weapon', currentWeapon);
    this.updateEquipped('armor', currentArmor);
    this.updateBag('weapon', bags.weapons, bags.weaponCapacity);
    this.updateBag('armor', bags.armor, bags.armorCapacity);
  }

  // --- equipped items

  private drawEquipped(type: Kind, item: Item): void {
    const vars = {
      item: item && itemVarsOf(item),
      type,
      [type]: true,
      repair_purch: numberIn(this.repairPrice()) > 0,
      cost: this.repairPrice(),
    };
    const card = this.match.markup('battle_royale_inventory_equipped_item_template', 'battle_royale_game', vars);
    this.equippedCard(type).html(card);
    if (item) this.showWear(type, item);
  }

  private updateEquipped(type: Kind, item: Item): void {
    if (!item) return;
    if (this.equippedId(type) === `${item.id}`) this.showWear(type, item);
    else this.drawEquipped(type, item);
  }

  private showWear(type: Kind, item: BattleRoyaleItem): void {
    const { left, durabilityColor, cracks, metal } = wearOf(item);
    const card = this.equippedCard(type);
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

  private equippedCard = (type: Kind): JQuery => this.match.$(`#br_game_equipped_${type}`);

  private equippedId = (type: Kind): string | undefined => this.equippedCard(type).find('img').attr('data-item_id');

  // --- bags

  private drawBag(type: Kind, items: readonly Item[], capacity: Numeric): void {
    const slots = Array.from({ length: numberIn(capacity) }, (_, slot) => this.slotMarkup(type, slot, items?.[slot]));
    this.bag(type).html(slots.join(''));
  }

  /** Redraws only the slots that have changed. Replacing a slot would interrupt a tap on it. */
  private updateBag(type: Kind, items: readonly Item[], capacity: Numeric): void {
    const slots = this.bag(type).children();
    if (slots.length !== numberIn(capacity)) {
      this.drawBag(type, items, capacity);
      return;
    }
    const shown = slots.get().map((slot) => slot.dataset.item_id ?? '');
    const inUse = this.equippedId(type) ?? '';
    // Swapping puts the equipped item into the bag. Don't highlight it as new.
    const isSwap = inUse !== '' && shown.includes(inUse);
    for (const [slot, id] of shown.entries()) {
      const item = items?.[slot];
      const left = item ? `${wearOf(item).left}` : '';
      if (`${item?.id ?? ''}` === id && slots[slot]?.dataset.left === left) continue;
      slots.eq(slot).replaceWith(this.slotMarkup(type, slot, item));
      const isNew = item && !isSwap && !shown.includes(`${item.id}`) && `${item.id}` !== inUse;
      if (isNew) playFlashAnimation(this.match.$(`#br_item_${type}_slot_${slot}_flash`), 'br-item-added-fade');
    }
  }

  private slotMarkup(type: Kind, id: number, item: Item): string {
    const vars = { id, type, item: item && itemVarsOf(item) };
    return this.match.markup('battle_royale_inventory_slot_template', 'battle_royale_game', vars);
  }

  private bag = (type: Kind): JQuery => this.match.$(`#br_${type}_inventory`);
}

const itemVarsOf = (item: BattleRoyaleItem) => ({
  ...item,
  ...wearOf(item),
  strength: OrrinMobile.formatNumber(item.strength),
});
