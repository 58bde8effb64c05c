import { shop } from '../../application/navigation/screens';
import { acceptedResult, iconColourOf, withPlainSpaces } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { shopTransaction, trackFavorPoints } from '../result';
import type { Vital } from './answers';

const ICONS: Partial<Record<string, string>> = { 5: 'energy', 6: 'stamina', 3: 'cash', 4: 'health' };

/** Tile of a refill, or of another offer that takes effect at once. */
@view<VitalItemView>({ tagName: 'li', events: { 'click .vital-action': 'acceptOffer' } })
export class VitalItemView extends ZEPView {
  private vital!: Vital;

  postInit({ vital }: { vital: Vital }): void {
    this.vital = vital;
  }

  override render(): void {
    this.$el.html(
      this.markup('vital_item_template', 'global', { ...this.vital, colour: iconColourOf(this.vital.type) }),
    );
  }

  acceptOffer(tap: ViewEvent): void {
    const { target, cost } = this.vital;
    const { refused, refresh } = shopTransaction(cost);
    const updateFavorPoints = trackFavorPoints();
    this.transact(tap, target, {
      expects: ({ offer_response }) => acceptedResult(offer_response),
      draw: ({ offer_id, msg, ...result }) => {
        updateFavorPoints(result);
        shop().renderResponse({ ...result, msg: withPlainSpaces(msg), icon: ICONS[`${offer_id}`] });
      },
      refused: (msg, { offer_response }) => refused?.(msg, { response: offer_response }),
      refresh,
    });
  }
}
