import type { InlineCard } from '../../cards/card';
import { type Frame, gotItButton } from '../../cards/frames';
import { ZEPLanguage } from '../../plugins';
import { itemTile } from '../../shell';
import type { SpecialAttack, SpecialAttacks } from '../battle/answers';
import { powerAttackPicture } from '../battle/attack-looks';

/** Shows the player's power attack and the next one. */
export const powersCard: InlineCard<SpecialAttacks> = {
  template: 'generic_modal_template',
  vars: ({ active_special_attack: active, next_special_attack: next }, host): Frame => ({
    title: ZEPLanguage.fetch('boss_card.powers'),
    desc: ZEPLanguage.fetch('boss_card.stronger'),
    content_html: host.markup('boss_powers_template', 'boss_card', {
      active: active?.dataobject && tileOf(active, ZEPLanguage.fetch('boss_card.unlocked')),
      next: next?.dataobject && tileOf(next, `${next.threshold} ${ZEPLanguage.fetch('boss_card.friends_required')}`),
    }),
    buttons: [gotItButton()],
  }),
};

const tileOf = ({ dataobject: { name, image }, attack_strength, defense_strength }: SpecialAttack, when: string) => ({
  ...itemTile({
    src: powerAttackPicture(image),
    name,
    att: `+${attack_strength ?? 0}`,
    def: `+${defense_strength ?? 0}`,
  }),
  when,
});
