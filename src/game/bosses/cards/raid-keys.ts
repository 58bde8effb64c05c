import type { InlineCard } from '../../cards/card';
import { cardFromAnswer } from '../../cards/card-from-answer';
import type { Frame } from '../../cards/frames';
import { ZEPLanguage } from '../../plugins';
import { pictureUrlOf } from '../../shell';
import { isTruthy } from '../../views/server-values';
import type { RaidKeyProgress } from '../raids/keys/answers';

const progress: InlineCard<RaidKeyProgress> = {
  template: 'generic_modal_template',
  vars: ({ name, image, own_all }, host): Frame => ({
    title: ZEPLanguage.fetch('boss_card.key_progress'),
    content_html: host.markup('alert_raid_progress_template', 'boss_card', {
      name,
      image: pictureUrlOf(image),
    }),
    buttons: isTruthy(own_all)
      ? [{ title: ZEPLanguage.fetch('boss_card.summon'), class: 'ember summon-boss-btn' }]
      : [],
  }),
  drawn(host, keys) {
    const rows = host.framework.getPersistentView('raid_progress_view', 'RaidProgressView');
    if (rows) rows.render(keys);
  },
};

/** The four keys that summon the raid boss. */
export const raidKeysCard = cardFromAnswer('get_raid_boss_key_progress/', progress, 'key_0');
