import { bossList } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import { type Frame, priceButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { numberIn } from '../../views/server-values';
import type { RaidPassData } from '../answers';

/** Sells a pass that opens a raid without keys. */
export const raidPassCard: InlineCard<Partial<RaidPassData>> = {
  template: 'generic_modal_template',
  vars: ({ raid_pass_cost, pass_title, pass_desc = '', pass_image }, host): Frame => ({
    title: pass_title || ZEPLanguage.fetch('boss_list.raid_pass'),
    content_html: host.markup('raid_pass_modal_template', 'boss_card', { pass_desc, pass_image }),
    buttons: [
      numberIn(raid_pass_cost)
        ? priceButton(raid_pass_cost ?? '', 'raid-pass-button')
        : { title: ZEPLanguage.fetch('boss_card.claim_pass'), class: 'moss raid-pass-button' },
    ],
  }),
  taps: { '.raid-pass-button': (host: InlineCardView) => bossList().buyRaidPass(host) },
};
