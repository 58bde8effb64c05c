import { answers } from '../answers';
import { itemOnOffer } from './items';
import { offersFor } from './on-offer';
import { vitalRecords } from './vitals';

export const offers = answers({
  'load_offers_new/': ({ player }) => {
    const onOffer = offersFor(player);
    const discounts = onOffer.map(({ save = 0 }) => save).filter((save) => save);
    return {
      offers: {
        items: onOffer.map((offer) => itemOnOffer(player, offer)),
        vitals: vitalRecords(player),
        discount_range: { low: Math.min(...discounts), high: Math.max(...discounts) },
      },
    };
  },
});
