import type { InlineCard } from '../../cards/card';
import { type Frame, gotIt } from '../../cards/frames';
import { ZEPLanguage } from '../../plugins';
import { type Count, itemTile } from '../../shell';
import { powerPicture } from '../battle/arms';

interface Power {
  dataobject: { name: string; image: string };
  attack_strength: Count;
  defense_strength: Count;
  /** Friends that it takes. */
  threshold?: Count;
}
export interface Powers {
  active_special_attack?: Power;
  next_special_attack?: Power;
}

/** The power attack that the player has, and the one to come. */
export const powersCard: InlineCard<Powers> = {
  template: 'generic_modal_template',
  vars: ({ active_special_attack: active, next_special_attack: next }, host): Frame => ({
    title: ZEPLanguage.fetch('boss_card.powers'),
    desc: ZEPLanguage.fetch('boss_card.stronger'),
    content_html: host.markup('boss_powers_template', 'boss_card', {
      active: active && tileOf(active, ZEPLanguage.fetch('boss_card.unlocked')),
      next: next && tileOf(next, `${next.threshold} ${ZEPLanguage.fetch('boss_card.friends_required')}`),
    }),
    buttons: [gotIt()],
  }),
};

const tileOf = ({ dataobject: { name, image }, attack_strength, defense_strength }: Power, when: string) => ({
  ...itemTile({ src: powerPicture(image), name, att: `+${attack_strength}`, def: `+${defense_strength}` }),
  when,
});
