import $ from 'jquery';
import type { TextKey } from '../../../framework/names';
import { player } from '../../application';
import { shop } from '../../application/navigation/screens';
import type { InventoryModel } from '../../models';
import { animateNumber, drawRows } from '../../shell';
import { isEmpty, listOf } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { createWareModel, type OfferKind, updateWares, type Ware } from '../items/ware';
import { piggyBankView } from '../screens';
import type { OffersSection } from '../shop-view';
import type { BundleSale, OfferedItem, Offers, OffersAnswer } from './answers';
import { groupOffers, type OfferGroup } from './groups';

interface Section {
  id: string;
  list: string;
  title: TextKey;
  /** Replaces the discount in the section's heading. */
  note?: TextKey;
  items?: { group: OfferGroup; kind: OfferKind };
}

/** In the order of the page: offers that end soon come first, then the refills that most players come for. */
const SECTIONS: readonly Section[] = [
  {
    id: 'limited_time_offer_items',
    list: 'limited_time_container',
    title: 'shop.limited',
    note: 'shop.limited_note',
    items: { group: 'limited_time', kind: 'time' },
  },
  { id: 'vitals_header_container', list: 'offer_items', title: 'shop.vitals', note: 'shop.vitals_note' },
  {
    id: 'limited_qty_offer_items',
    list: 'limited_qty_container',
    title: 'shop.few',
    note: 'shop.few_note',
    items: { group: 'limited_qty', kind: 'qty' },
  },
  {
    id: 'remaining_offer_items',
    list: 'sale_item_container',
    title: 'shop.sale',
    items: { group: 'remaining', kind: 'sale' },
  },
];

/** The shop's offers page, where everything costs favor points. Also shows the player's balance. */
@view<OffersView>({ events: { 'click .show-piggybank': 'showPiggyBank' } })
export class OffersView extends ZEPView {
  /** The items of each list, by the list's element id. */
  private wares: Record<string, InventoryModel<Ware>[]> = {};

  override render(wanted: OffersSection, answer: OffersAnswer): void {
    const { offers, battle_pass: pass, piggy_bank, reward_bundle_sale: sale } = answer;
    this.setElement($('#shop_content'));
    const groups = groupOffers(offers?.items);
    const first = `${wanted}_offer_items`;
    const sections = SECTIONS.filter(({ items }) => offers && (!items || groups[items.group].length)).sort(
      (one, other) => Number(other.id === first) - Number(one.id === first),
    );
    const vars = {
      character: this.getImage('shop_character'),
      sections: sections.map((s) => this.sectionVars(s, offers)),
    };
    this.$el.html(this.markup('offers_template', 'shop', vars));
    this.showFavorPoints();
    if (!isEmpty(piggy_bank)) piggyBankView().updatePiggyBankProgressBar(piggy_bank);
    this.wares = {};
    for (const section of sections) this.drawItems(section, groups);
    if (offers) this.drawVitals(offers);
    if (offers && !isEmpty(pass)) drawRows(this, '#battle_pass_offer_items', 'BattlePassOfferView', [{ pass }]);
    if (offers && !isEmpty(sale)) this.drawBundles(sale);
  }

  refresh(): Promise<void> {
    const take = ({ offers, reward_bundle_sale: sale }: OffersAnswer) => {
      updateWares(Object.values(this.wares).flat(), offers?.items);
      if (offers?.vitals) this.drawVitals(offers);
      if (!isEmpty(sale)) this.drawBundles(sale);
    };
    return this.refreshFrom('load_offers_new/', take);
  }

  showPiggyBank(): void {
    piggyBankView().showPiggyBank();
  }

  private sectionVars({ title, note, ...section }: Section, offers?: Offers): object {
    const { low, high } = offers?.discount_range ?? {};
    const discount = high ? `(${low} - ${high}% ${this.getText('shop.off')})` : '';
    return { ...section, title: this.getText(title), note: note ? this.getText(note) : discount };
  }

  private showFavorPoints(): void {
    const show = () => animateNumber(this.$('#fp_header_num'), player().get('offer_num') ?? 0);
    this.stopListening();
    this.listenTo(player(), 'change:offer_num', show);
    show();
  }

  private drawItems(section: Section, groups: Record<OfferGroup, OfferedItem[]>): void {
    const { list, items } = section;
    if (!items) return;
    const { kind, group } = items;
    const onExpired = () => this.replaceItems(section);
    const rows = groups[group].map((item, place) => ({
      model: createWareModel(item),
      kind,
      isLarge: kind === 'time' && !place,
      onExpired,
    }));
    this.wares[list] = rows.map(({ model }) => model);
    drawRows(this, `#${list}`, 'InventoryItemView', rows);
  }

  /** Loads the section again after an offer has expired, since the server may have a new one. */
  private replaceItems(section: Section): void {
    this.refreshFrom('load_offers_new/', ({ offers }) => {
      if (!offers) return;
      const groups = groupOffers(offers.items);
      this.drawItems(section, groups);
      if (section.items && !groups[section.items.group].length) this.$(`#${section.id}`).remove();
    });
  }

  private drawBundles(sale: BundleSale): void {
    drawRows(this, '#reward_bundle_sale_items', 'BundleSaleView', [{ sale }]);
  }

  private drawVitals({ vitals, generals }: Offers): void {
    const refills = listOf(vitals).map((vital) => ({ vital }));
    drawRows(this, '#offer_items', 'VitalItemView', refills);
    for (const chieftain of listOf(generals)) {
      const row = this.framework.newView('HiredAllianceItemView', { shop_view: shop() });
      if (!row) return;
      this.attachChild(row);
      this.$('#offer_items').append(row.render(chieftain).el);
    }
  }
}
