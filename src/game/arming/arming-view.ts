import $ from 'jquery';
import type { Path, TextKey } from '../../framework/names';
import { addLayer, enterContext, load, player } from '../application';
import type { RoutedAnswer } from '../application/answers';
import { header } from '../application/navigation/screens';
import { highlight } from '../application/tutorial/highlight';
import { isSameId, listOf, numberIn } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Loadout, LoadoutAnswer, OwnedItem, Slot } from './answers';
import { compare, isEmpty, isLocked, sums, TABS, type Tab, targetAmong } from './loadout';

const LETTERS = ['A', 'B', 'C'] as const;
const STRENGTHS = ['attack', 'defense', 'overall'] as const;
const ORDERS = ['attack', 'defense'] as const;
type Strength = (typeof STRENGTHS)[number];
type Order = (typeof ORDERS)[number];
const VALUES = { attack: 'att', defense: 'def' } as const;

const armedIn = ({ arming_array: { arm } = {} }: LoadoutAnswer) => arm?.data && arm;

/** Where the player chooses what counts in fights. The slots show what the server said last. */
@view<ArmingView>({
  events: {
    'click .tabs > a': 'showTab',
    'click .loadouts > a': 'showLoadout',
    'click .bb_select_item': 'selectItem',
    'click .bb_disarm_item': 'disarmItem',
    'click .bb_item_swap': 'swapItems',
    'click .choice-bar > summary': 'openChoices',
    'click #sort-options > button': 'sortItems',
    'click .bb_set_auto_loadout_type': 'setAutoLoadoutType',
    'click #bb_autofill_loadout': 'autofillLoadout',
    'click #bb_clear_loadout': 'clearLoadout',
  },
})
export class ArmingView extends ZEPView {
  private loadout = 0;
  /** Not after a lost answer: what the player arms next would go to the loadout that they left. */
  private isInUse = true;
  private tab: Tab = 'loadout';
  private armed!: Loadout;
  protected slots: Slot[] = [];
  /** What lay in the slots when they were last drawn. */
  private before?: Slot[];
  /** The slot that the next item goes to. */
  private selected?: Slot;
  /** What the player has for the slots of the tab. */
  private owned: OwnedItem[] = [];
  private order: Order = 'attack';
  private strength: Strength = 'attack';

  override render({ loadout_in_use }: RoutedAnswer): void {
    const loadout = numberIn(loadout_in_use);
    const open = (armed: Loadout, answer: LoadoutAnswer) => {
      this.take(armed, answer, 'loadout', loadout);
      this.before = undefined;
      this.open();
    };
    load(`toggle_loadout_and_get_arming_data/${loadout}/loadout`, open, { expects: armedIn });
  }

  protected open(): void {
    this.drawIn('#game_content');
    enterContext(this, 'inline', 'arming_view');
    if (player().isInFtue()) this.teach();
  }

  protected entitle(title: string): void {
    header().setTitle(title);
  }

  showTab({ currentTarget }: ViewEvent): void {
    this.show(currentTarget.dataset.tab as Tab, this.loadout);
  }

  showLoadout({ currentTarget }: ViewEvent): void {
    this.show(this.tab, numberIn(currentTarget.dataset.loadout));
  }

  // --- one item

  selectItem({ currentTarget }: ViewEvent): void {
    const slot = this.slots[numberIn(currentTarget.dataset.place)];
    this.selected = this.selected === slot ? undefined : slot;
    this.draw();
  }

  swapItems(tap: ViewEvent): void {
    const target = targetAmong(this.shown, this.selected);
    if (target) this.change(tap, `do_arm_item/${tap.currentTarget.dataset.id}/${target.id}`);
  }

  disarmItem(tap: ViewEvent): void {
    this.change(tap, `do_arm_item/0/${tap.currentTarget.dataset.id}`);
  }

  sortItems({ currentTarget }: ViewEvent): void {
    const order = currentTarget.dataset.value as Order;
    const show = ({ owned }: { owned: OwnedItem[] }) => {
      const value = VALUES[order];
      this.owned = owned.sort((one, other) => numberIn(other[value]) - numberIn(one[value]));
      this.order = order;
      this.draw();
    };
    this.ask(`load_arming_data/${TABS[this.tab].kind}`, show, {
      // Who owns none has an empty list.
      expects: ({ data }) => data !== undefined && { owned: listOf(data) },
    });
  }

  /** The page opens and closes the list by itself. Going back closes it too. */
  openChoices({ currentTarget }: ViewEvent): void {
    const bar = $(currentTarget).parent();
    addLayer(this, { el: bar.children('.options')[0], close: () => bar.prop('open', false) });
  }

  // --- all at once

  setAutoLoadoutType({ currentTarget }: ViewEvent): void {
    this.strength = currentTarget.dataset.value as Strength;
    this.draw();
  }

  autofillLoadout(tap: ViewEvent): void {
    this.change(tap, `auto_loadout/${this.strength}`);
  }

  clearLoadout(tap: ViewEvent): void {
    this.change(tap, 'auto_loadout/overall/true');
  }

  // --- what the server says

  private show(tab: Tab, loadout: number): Promise<void> {
    const show = (armed: Loadout, answer: LoadoutAnswer) => {
      this.take(armed, answer, tab, loadout);
      this.draw();
      this.$('#owned-items').scrollTop(0);
    };
    if (loadout !== this.loadout) this.isInUse = false;
    return this.ask(`toggle_loadout_and_get_arming_data/${loadout}/${TABS[tab].kind}`, show, { expects: armedIn });
  }

  private take(armed: Loadout, { arming_data }: LoadoutAnswer, tab: Tab, loadout: number): void {
    this.arm(armed);
    this.tab = tab;
    this.loadout = loadout;
    this.isInUse = true;
    this.owned = listOf(arming_data?.data);
    this.order = 'attack';
  }

  private async change(
    tap: ViewEvent,
    path: Extract<Path, `${'do_arm_item' | 'auto_loadout'}/${string}`>,
  ): Promise<void> {
    if (!this.isInUse) await this.show(this.tab, this.loadout);
    if (!this.isInUse) return;
    this.transact(tap, path, {
      expects: ({ arm }) => arm?.data && arm,
      draw: (armed) => {
        this.arm(armed);
        this.draw();
      },
      refresh: () => this.refresh(),
    });
  }

  /** On another device something else may be armed by now. */
  private refresh(): void {
    const { tab, loadout } = this;
    const show = (armed: Loadout, answer: LoadoutAnswer) => {
      this.take(armed, answer, tab, loadout);
      this.draw();
    };
    this.refreshFrom(`toggle_loadout_and_get_arming_data/${loadout}/${TABS[tab].kind}`, show, armedIn);
  }

  private arm(armed: Loadout): void {
    this.armed = armed;
    this.slots = listOf(armed.data).flatMap(({ i_data }) => listOf(i_data));
    this.selected = undefined;
    this.strength = 'attack';
  }

  // --- drawing

  protected drawIn(place: string): void {
    $(place).html('<div id="arming_content"></div>');
    this.setElement($('#arming_content'));
    this.draw();
  }

  private get shown(): Slot[] {
    return TABS[this.tab].places.flatMap((place) => this.slots[place] ?? []);
  }

  private draw(): void {
    const { tab, loadout } = this;
    this.entitle(this.getText(`current_loadout_lang.equipped_loadout_${loadout as 0 | 1 | 2}`));
    const names = {
      loadout: this.getText('arming.loadout'),
      weapons: this.getText('filter_inventory.weapon'),
      armor: this.getText('filter_inventory.armor'),
    };
    const vars = {
      tab,
      tabs: Object.entries(names).map(([id, name]) => ({ id, name, chosen: id === tab })),
      loadouts: LETTERS.map((letter, index) => ({ letter, index, chosen: index === loadout })),
      slots: this.shown.map((slot) => this.slotVars(slot)),
      ...(tab === 'loadout' ? { summary: this.summary() } : { items: this.items() }),
    };
    const scrolled = this.$('#owned-items').scrollTop() ?? 0;
    this.$el.html(this.markup('mobile_arming_template', 'arming', vars));
    this.$('#owned-items').scrollTop(scrolled);
    this.before = this.slots;
  }

  private slotVars(slot: Slot): object {
    const place = this.slots.indexOf(slot);
    const { before, selected } = this;
    return {
      ...slot,
      place,
      chosen: slot === selected,
      filled: !isEmpty(slot),
      locked: isLocked(slot),
      is_new: before && !isEmpty(slot) && !isSameId(slot.id, before[place]?.id),
    };
  }

  private summary(): object {
    return { ...sums(this.armed), ...this.choice('fill', STRENGTHS, this.strength) };
  }

  private items(): object {
    const { owned, slots, shown, selected } = this;
    const target = targetAmong(shown, selected);
    const rows = owned.map((item) => {
      const armed = slots.some(({ id }) => isSameId(id, item.id));
      return { ...item, armed, blocked: armed || !target, more: compare(item, shown) };
    });
    return { rows, none: !rows.length, ...this.choice('sort', ORDERS, this.order) };
  }

  private choice(question: 'fill' | 'sort', values: typeof STRENGTHS | typeof ORDERS, current: Strength): object {
    const name = (value: Strength) => this.getText(`arming.${question}_${value}` as TextKey);
    return {
      current: name(current),
      options: values.map((value) => ({ value, name: name(value), chosen: value === current })),
    };
  }

  /** The tutorial leaves one thing to tap. */
  private teach(): void {
    this.$('#bb_clear_loadout').addClass('disabled');
    highlight('#bb_autofill_loadout', 'ftue-yellow-glow-highlight', { darken: ['#arming_content > .page'] });
  }
}
