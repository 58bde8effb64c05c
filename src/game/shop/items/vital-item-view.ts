import { shop } from '../../application/navigation/screens';
import { colourOf, numberIn } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { resultIn } from '../result';
import type { Vital } from './answers';

const ICONS: Partial<Record<string, string>> = { 5: 'energy', 6: 'stamina', 3: 'cash', 4: 'health' };

/** A refill that is sold for favor points. */
@view<VitalItemView>({ tagName: 'li', events: { 'click .vital-action': 'acceptOffer' } })
export class VitalItemView extends ZEPView {
  private vital!: Vital;

  postInit({ vital }: { vital: Vital }): void {
    this.vital = vital;
  }

  override render(): void {
    this.$el.html(this.markup('vital_item_template', 'global', { ...this.vital, colour: colourOf(this.vital.type) }));
  }

  async acceptOffer(tap: ViewEvent): Promise<void> {
    const tell = shop().teller();
    const { target, cost } = this.vital;
    const answer = await this.buy(tap, target);
    if (!answer) return;
    const { offer_id, msg, ...response } = resultIn({ ...answer, response: answer.offer_response });
    tell({ ...response, msg: msg?.replaceAll('&nbsp;', ''), icon: ICONS[`${offer_id}`] }, numberIn(cost));
  }
}
