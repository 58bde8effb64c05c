import { footer } from '../../application/navigation/screens';
import type { InlineCard } from '../card';

type BuffKind = 'quest' | 'pvp';

/** Bonuses to experience for some hours, which the player gets for watching a video. */
export interface VideoBuffs {
  active?: { type: BuffKind; time_left: number }[];
  details?: { type: BuffKind; title: string; desc: string; can_buff: boolean }[];
}

const ICONS = { quest: 'icon-adventures', pvp: 'icon-fight' };

export const videoBuff: InlineCard<VideoBuffs> = {
  template: 'inline_card_video_buff_template',
  texts: 'video_buff',
  vars: ({ details = [] }) => ({ details: details.map((buff) => ({ ...buff, icon: ICONS[buff.type] })) }),
  taps: {
    '.bb_watch_video'({ framework }, { currentTarget }) {
      framework.setFlag('buff_block_poll');
      framework.writeString('buff_type', currentTarget.dataset.type ?? '');
    },
  },
  drawn(_host, { active = [] }) {
    for (const { type, time_left } of active) footer().addBuffTimer(time_left, `${type}_modal_buff_timer`);
  },
};
