/*
 * Shows one loadout at a time and lets the player change it through requests. Each answer carries
 * a complete loadout, which replaces the slots here before the whole markup is drawn again, so the
 * screen never guesses the result of a change. Switching tabs or loadouts goes through `loadTab`,
 * and changes go through `changeLoadout`, which first makes sure that the server uses the loadout
 * on the screen. The tab, the loadout index and the item list are stored only once a usable answer
 * has arrived, so a failed request leaves the screen as it was.
 */
import $ from 'jquery';
import type { Path, TextKey } from '../../framework/names';
import { addLayer, enterContext, load, player } from '../application';
import type { RoutedAnswer } from '../application/answers';
import { header } from '../application/navigation/screens';
import { highlight } from '../application/tutorial/highlight';
import { isSameId, listOf, numberIn } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Loadout, LoadoutAnswer, OwnedItem, Slot } from './answers';
import { compare, isEmpty, isLocked, strengthTotals, TABS, type Tab, targetSlot } from './loadout';

const LETTERS = ['A', 'B', 'C'] as const;
const STRENGTHS = ['attack', 'defense', 'overall'] as const;
const SORT_ORDERS = ['attack', 'defense'] as const;
type Strength = (typeof STRENGTHS)[number];
type SortOrder = (typeof SORT_ORDERS)[number];
const VALUE_FIELDS = { attack: 'att', defense: 'def' } as const;

/**
 * Returns the loadout itself instead of a boolean, since the callbacks for the answer receive it
 * as their first argument. Without `data` there are no slots to draw, so such an answer doesn't
 * count.
 */
const loadoutIn = ({ arming_array: { arm } = {} }: LoadoutAnswer) => arm?.data && arm;

/** The screen where players equip weapons and a warrior for fights. */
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
  /**
   * Index from 0 to 2, so 1 is the loadout with the letter B. It changes in `applyAnswer`, not at
   * the tap.
   */
  private loadout = 0;
  /**
   * Whether the server uses the loadout on the screen. False while it switches, and after a lost answer: the next change
   * would then go to another loadout.
   */
  private isInUse = true;
  private tab: Tab = 'loadout';
  private armed!: Loadout;
  /**
   * All slots in one flat list, whose indexes are the places in `TABS`. Each answer brings new
   * objects, so slots are compared by identity only between two answers.
   */
  protected slots: Slot[] = [];
  /** The slots at the last drawing. New items in them get a mark. */
  private lastDrawnSlots?: Slot[];
  /** The slot that the player has selected for the next item. */
  private selected?: Slot;
  /** The player's items for the slots of this tab. */
  private owned: OwnedItem[] = [];
  private order: SortOrder = 'attack';
  private strength: Strength = 'attack';

  override render({ loadout_in_use }: RoutedAnswer): void {
    const loadout = numberIn(loadout_in_use);
    const open = (armed: Loadout, answer: LoadoutAnswer) => {
      this.applyAnswer(armed, answer, 'loadout', loadout);
      // Must come before the drawing: with nothing to compare to, no item gets the mark for new
      // ones when the screen opens.
      this.lastDrawnSlots = undefined;
      this.open();
    };
    load(`toggle_loadout_and_get_arming_data/${loadout}/loadout`, open, { expects: loadoutIn });
  }

  /**
   * The modal subclass replaces this whole step, so the context and the beginner's guide belong to
   * the full screen alone.
   */
  protected open(): void {
    this.drawIn('#game_content');
    enterContext(this, 'inline', 'arming_view');
    if (player().isInFtue()) this.guideBeginner();
  }

  protected setTitle(title: string): void {
    header().setTitle(title);
  }

  showTab({ currentTarget }: ViewEvent): void {
    this.loadTab(currentTarget.dataset.tab as Tab, this.loadout);
  }

  showLoadout({ currentTarget }: ViewEvent): void {
    this.loadTab(this.tab, numberIn(currentTarget.dataset.loadout));
  }

  // --- single items

  selectItem({ currentTarget }: ViewEvent): void {
    const slot = this.slots[numberIn(currentTarget.dataset.place)];
    // A second tap on the selected slot clears the selection.
    this.selected = this.selected === slot ? undefined : slot;
    this.draw();
  }

  swapItems(tap: ViewEvent): void {
    const target = targetSlot(this.visibleSlots, this.selected);
    // For an empty target the id is "0", as in "12/0". This doesn't say which of several empty
    // slots to use, so the place of the item is known only from the answer.
    if (target) this.changeLoadout(tap, `do_arm_item/${tap.currentTarget.dataset.id}/${target.id}`);
  }

  disarmItem(tap: ViewEvent): void {
    this.changeLoadout(tap, `do_arm_item/0/${tap.currentTarget.dataset.id}`);
  }

  sortItems({ currentTarget }: ViewEvent): void {
    const order = currentTarget.dataset.value as SortOrder;
    // Stores the order together with the sorted list. If the request fails, the button keeps
    // naming the order that is still on the screen.
    const show = ({ owned }: { owned: OwnedItem[] }) => {
      const value = VALUE_FIELDS[order];
      // Highest value first. Values may be strings, so they are converted before the subtraction:
      // "15" comes before 4.
      this.owned = owned.sort((one, other) => numberIn(other[value]) - numberIn(one[value]));
      this.order = order;
      this.draw();
    };
    this.ask(`load_arming_data/${TABS[this.tab].kind}`, show, {
      // An empty list is a valid answer for players without items.
      expects: ({ data }) => data !== undefined && { owned: listOf(data) },
    });
  }

  /** Lets the back button close the list. The browser opens and closes it on taps. */
  openChoices({ currentTarget }: ViewEvent): void {
    const bar = $(currentTarget).parent();
    addLayer(this, { el: bar.children('.options')[0], close: () => bar.prop('open', false) });
  }

  // --- whole loadout

  setAutoLoadoutType({ currentTarget }: ViewEvent): void {
    this.strength = currentTarget.dataset.value as Strength;
    this.draw();
  }

  autofillLoadout(tap: ViewEvent): void {
    this.changeLoadout(tap, `auto_loadout/${this.strength}`);
  }

  clearLoadout(tap: ViewEvent): void {
    this.changeLoadout(tap, 'auto_loadout/overall/true');
  }

  // --- requests

  private loadTab(tab: Tab, loadout: number): Promise<void> {
    const show = (armed: Loadout, answer: LoadoutAnswer) => {
      this.applyAnswer(armed, answer, tab, loadout);
      this.draw();
      // `draw` restores the old scroll position, which would make no sense for another list. The
      // reset therefore has to follow it.
      this.$('#owned-items').scrollTop(0);
    };
    // Set before the request, because a lost answer doesn't tell whether the server has switched.
    // With loadout 1 on the screen and a lost switch to 2, `loadout` stays 1 and this stays false
    // until an answer arrives.
    if (loadout !== this.loadout) this.isInUse = false;
    return this.ask(`toggle_loadout_and_get_arming_data/${loadout}/${TABS[tab].kind}`, show, { expects: loadoutIn });
  }

  private applyAnswer(armed: Loadout, { arming_data }: LoadoutAnswer, tab: Tab, loadout: number): void {
    this.applyLoadout(armed);
    this.tab = tab;
    this.loadout = loadout;
    this.isInUse = true;
    this.owned = listOf(arming_data?.data);
    this.order = 'attack';
  }

  /**
   * Sends a change of the loadout on the screen. Callers pass a finished path, which matters here:
   * the reload below resets the selected slot and the strength, but can't alter what the player
   * asked for.
   */
  private async changeLoadout(
    tap: ViewEvent,
    path: Extract<Path, `${'do_arm_item' | 'auto_loadout'}/${string}`>,
  ): Promise<void> {
    if (!this.isInUse) await this.loadTab(this.tab, this.loadout);
    // If the reload has failed too, the change is dropped, as it could reach another loadout.
    if (!this.isInUse) return;
    this.transact(tap, path, {
      expects: ({ arm }) => arm?.data && arm,
      draw: (armed) => {
        this.applyLoadout(armed);
        this.draw();
      },
      refresh: () => this.refresh(),
    });
  }

  /** Loads the loadout again. The player may have changed it on another device. */
  private refresh(): void {
    // Copied before the request, so the answer is stored under the tab and loadout that it was
    // requested for, even if the fields change meanwhile.
    const { tab, loadout } = this;
    const show = (armed: Loadout, answer: LoadoutAnswer) => {
      this.applyAnswer(armed, answer, tab, loadout);
      this.draw();
    };
    this.refreshFrom(`toggle_loadout_and_get_arming_data/${loadout}/${TABS[tab].kind}`, show, loadoutIn);
  }

  private applyLoadout(armed: Loadout): void {
    this.armed = armed;
    // Joins the two groups, so three weapons get the indexes 0 to 2 and the warrior gets 3.
    this.slots = listOf(armed.data).flatMap(({ i_data }) => listOf(i_data));
    // The old selection points to an object that is no longer in `slots`. Keeping it would send
    // the id of an item that may already be gone.
    this.selected = undefined;
    this.strength = 'attack';
  }

  // --- drawing

  protected drawIn(place: string): void {
    $(place).html('<div id="arming_content"></div>');
    // Has to happen between creating the element and drawing, since `draw` writes into `$el`.
    this.setElement($('#arming_content'));
    this.draw();
  }

  private get visibleSlots(): Slot[] {
    // The places also set the order: the loadout tab shows 0, 1, 3, 2. A place for which the
    // server sent no slot is left out.
    return TABS[this.tab].places.flatMap((place) => this.slots[place] ?? []);
  }

  private draw(): void {
    const { tab, loadout } = this;
    this.setTitle(this.getText(`current_loadout_lang.equipped_loadout_${loadout as 0 | 1 | 2}`));
    const names = {
      loadout: this.getText('arming.loadout'),
      weapons: this.getText('filter_inventory.weapon'),
      armor: this.getText('filter_inventory.armor'),
    };
    const vars = {
      tab,
      tabs: Object.entries(names).map(([id, name]) => ({ id, name, chosen: id === tab })),
      loadouts: LETTERS.map((letter, index) => ({ letter, index, chosen: index === loadout })),
      slots: this.visibleSlots.map((slot) => this.slotVars(slot)),
      ...(tab === 'loadout' ? { summary: this.summaryVars() } : { items: this.itemVars() }),
    };
    // Replacing the markup loses the scroll position of the list, so it is read before and set
    // again after.
    const scrolled = this.$('#owned-items').scrollTop() ?? 0;
    this.$el.html(this.markup('mobile_arming_template', 'arming', vars));
    this.$('#owned-items').scrollTop(scrolled);
    // The next drawing compares with these slots. If it happens without a new answer, such as
    // after a selection, the marks for new items disappear.
    this.lastDrawnSlots = this.slots;
  }

  private slotVars(slot: Slot): object {
    // The index among all slots, not among the visible ones, because `selectItem` looks it up in
    // `slots`. The third slot on the loadout tab has place 3.
    const place = this.slots.indexOf(slot);
    const { lastDrawnSlots, selected } = this;
    return {
      ...slot,
      place,
      chosen: slot === selected,
      filled: !isEmpty(slot),
      locked: isLocked(slot),
      is_new: lastDrawnSlots && !isEmpty(slot) && !isSameId(slot.id, lastDrawnSlots[place]?.id),
    };
  }

  private summaryVars(): object {
    return { ...strengthTotals(this.armed), ...this.choiceVars('fill', STRENGTHS, this.strength) };
  }

  private itemVars(): object {
    const { owned, slots, visibleSlots, selected } = this;
    const target = targetSlot(visibleSlots, selected);
    const rows = owned.map((item) => {
      // Searches all slots, including those that this tab doesn't show.
      const armed = slots.some(({ id }) => isSameId(id, item.id));
      // An item is blocked if it is already equipped or has nowhere to go, which is the case when
      // all slots are full and none is selected.
      return { ...item, armed, blocked: armed || !target, more: compare(item, visibleSlots) };
    });
    return { rows, none: !rows.length, ...this.choiceVars('sort', SORT_ORDERS, this.order) };
  }

  private choiceVars(
    question: 'fill' | 'sort',
    values: typeof STRENGTHS | typeof SORT_ORDERS,
    current: Strength,
  ): object {
    // Builds keys such as `arming.sort_attack`. The cast hides a missing text from the type
    // checker, so a new value in either list needs its texts added by hand.
    const name = (value: Strength) => this.getText(`arming.${question}_${value}` as TextKey);
    return {
      current: name(current),
      options: values.map((value) => ({ value, name: name(value), chosen: value === current })),
    };
  }

  /** Leaves only the button that fills the loadout, as the tutorial requires. */
  private guideBeginner(): void {
    // Works on the markup that was just drawn. Any later `draw` replaces it and so removes this
    // class.
    this.$('#bb_clear_loadout').addClass('disabled');
    highlight('#bb_autofill_loadout', 'ftue-yellow-glow-highlight', { darken: ['#arming_content > .page'] });
  }
}
