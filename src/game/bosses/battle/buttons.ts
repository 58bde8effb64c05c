// The two rows of buttons at the bottom of a battle.

import { showCountdown } from '../../shell';
import { flagIn } from '../../views/server-values';
import { hasContributed, themeOf } from '../record';
import { attackLookOf, energyPicture } from './attack-looks';
import type { BossScene } from './boss-scene';
import { hasOneButton, type Stage } from './stage';

/** Price of more time, in favor points. */
export const EXTENSION_PRICE = 4;

/** Draws the upper row: links to other pages of the battle, and the chosen amounts. */
export function drawTools(battle: BossScene, stage: Stage): void {
  const { model, attack_type, energy, stamina } = battle;
  const { type, attack_heal_combo } = model.attributes;
  const isRaid = type === 'raid';
  const isOneButton = hasOneButton(model.attributes);
  const isOpen = stage === 'fight' || stage === 'wait';
  const last = attack_heal_combo?.last_amounts;
  const { image } = attackLookOf(model.attributes, attack_type);
  const vars = {
    // Sharing asks for help, so it is only offered while the battle is running.
    is_open: isOpen,
    has_help: isOpen && !isRaid,
    heal: isOpen && isRaid && !isOneButton && { image: energyPicture(), energy },
    attack: isOpen && !isOneButton && { image, stamina },
    both: isOpen &&
      isOneButton && {
        image,
        energy: !flagIn(attack_heal_combo?.ratio_one_to_one) && last?.energy,
        stamina: last?.stamina,
      },
  };
  battle
    .$('#boss_action_container')
    .html(battle.markup('boss_tools_template', ['boss_action_bar', 'boss_chooser'], vars));
}

export function drawButtons(battle: BossScene, stage: Stage): void {
  const { model, attack_type, stamina, energy } = battle;
  const record = model.attributes;
  const { id, u_id, next_ts } = record;
  const theme = themeOf(record);
  const isRaid = record.type === 'raid';
  const isOneButton = hasOneButton(record);
  const clock = `${id}_${u_id || 0}_next_attack_clock`;
  const vars = {
    fight: stage === 'fight' && {
      can_swap: !isRaid,
      can_switch: isRaid && flagIn(record.attack_heal_combo_enabled),
      heal: isRaid && !isOneButton && { name: theme.heal_string, energy },
      attack: !isOneButton && { name: isRaid ? theme.attack_string : attackLookOf(record, attack_type).name, stamina },
      both: isOneButton && { name: theme.attack_heal_string, ...record.attack_heal_combo?.last_amounts },
    },
    wait: stage === 'wait' && { clock, next_ts },
    extend: stage === 'lost' && !isRaid && { price: EXTENSION_PRICE },
    collect: stage === 'collect',
    share: stage === 'won' && !flagIn(record.is_faction_raid_boss) && hasContributed(record) && !record.has_shared,
  };
  battle.$('#boss_button_container').html(battle.markup('boss_buttons_template', 'raid_buttons', vars));
  if (stage !== 'wait') return;
  showCountdown(battle, battle.$(`[id="${clock}"]`), model.next_attack, {
    identifier: clock,
    done: () => battle.enterStage('fight'),
  });
}
