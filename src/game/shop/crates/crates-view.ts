import $ from 'jquery';
import { inlineCard } from '../../application/navigation/screens';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { CrateList, OfferId, OpenedCrate } from './answers';
import { buyCrate } from './buying';

interface CrateKind {
  tier: number;
  name: 'master' | 'advanced' | 'novice';
  colour: string;
  /** Tapping a picture shows the possible contents of its offer. */
  pictures: [offer: OfferId, src: 'crate_src_1' | 'crate_src_2' | 'crate_src_3' | 'crate_src_3_3'][];
  offers: [one: OfferId, three: OfferId];
}

const KINDS: CrateKind[] = [
  {
    tier: 3,
    name: 'master',
    colour: 'legendary',
    pictures: [
      [3, 'crate_src_3'],
      [6, 'crate_src_3_3'],
    ],
    offers: [3, 6],
  },
  { tier: 2, name: 'advanced', colour: 'rare', pictures: [[2, 'crate_src_2']], offers: [2, 5] },
  { tier: 1, name: 'novice', colour: 'uncommon', pictures: [[1, 'crate_src_1']], offers: [1, 4] },
];

/** The shop's page for crates with random contents. Also lists the crates that the player has opened. */
@view<CratesView>({
  events: {
    'click .buy-crate': 'buyCrate',
    'click .open-crate': 'showInfo',
    'click .open-crate-history': 'showOpened',
  },
})
export class CratesView extends ZEPView {
  private opened: OpenedCrate[] = [];

  override render(answer: CrateList): void {
    this.setElement($('#shop_content'));
    const kinds = KINDS.map(({ name, pictures, offers, ...kind }) => ({
      ...kind,
      name: this.getText(`crate.${name}`),
      pictures: pictures.map(([crate, src]) => ({ crate, src: answer[src] })),
      offers: offers.map((offer, index) => ({ offer, qty: index ? 3 : 1, cost: answer[`${offer}_cost`] })),
    }));
    this.$el.html(this.markup('crate_container_template_v2', ['crate', 'global'], { kinds }));
    this.drawHistory({ crate_history: answer.crate_history ?? {} });
  }

  /** Lists the crates that the player has opened. Answers without a history, such as refusals, change nothing. */
  drawHistory({ crate_history }: Pick<CrateList, 'crate_history'>): void {
    if (crate_history === undefined) return;
    this.opened = listOf(crate_history);
    const html = this.markup('crate_history_item_template', 'crate', { opened: this.opened });
    this.$('#item_crate_history_content').html(html);
  }

  refresh(): Promise<void> {
    return this.refreshFrom('get_crate_list/', this.drawHistory);
  }

  buyCrate(tap: ViewEvent): void {
    const { offer = '', cost = '' } = tap.currentTarget.dataset;
    buyCrate(this, tap, offer, cost);
  }

  showInfo({ currentTarget }: ViewEvent): void {
    const { tier, crate } = currentTarget.dataset;
    this.ask(`get_crate_items/${tier}/${crate}`, (_, info) => inlineCard().render('crate_info_modal', info), {
      expects: 'tiers',
    });
  }

  showOpened({ currentTarget }: ViewEvent): void {
    const crate = this.opened.find(({ crate_id }) => `${crate_id}` === currentTarget.dataset.crate);
    if (crate) inlineCard().render('crate_items_history_modal', crate);
  }
}
