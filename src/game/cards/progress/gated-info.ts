import { type GatedInfo, showGatedInfo } from '../../shell/gated-features';
import type { InlineCard } from '../card';

/** Opens the feature's info panel instead of drawing a card. */
export const gatedInfo: InlineCard<GatedInfo> = {
  template: 'inline_card_loading_template',
  screen: 'inline_card_gated_info_panel',
  drawn(host, info) {
    host.dismissCard();
    showGatedInfo(info);
  },
};
