// Contents of the choosers in a battle.
import type { Texts } from '../../../../framework/names';
import { ZEPLanguage } from '../../../plugins';
import { askInBackground } from '../../../views/requests';
import { flagIn, numberIn } from '../../../views/server-values';
import type { AttackKind, HealAndAttack } from '../../record';
import { type AmountRange, canPowerAttack, comboRange, energyForStamina, energyRange, staminaRange } from '../amounts';
import { attackLookOf, energyPicture } from '../attack-looks';
import type { BossScene } from '../boss-scene';
import { hasOneButton } from '../stage';
import type { Choice } from './boss-chooser-view';
import type { Layout } from './boss-layout-view';

const text = (key: Texts['boss_chooser']): string => ZEPLanguage.fetch(`boss_chooser.${key}`);
const button = (key: 'heal' | 'attack' | 'heal_attack'): string => ZEPLanguage.fetch(`raid_buttons.${key}`);

/** Returns "5 to 20 Stamina", or "5 Stamina" if only one amount is possible. */
function amountsText({ min, max }: Omit<AmountRange, 'value'>, unit: string): string {
  return min === max ? `${min} ${unit}` : `${min} ${text('to')} ${max} ${unit}`;
}

export function attackChoice(battle: BossScene): Choice {
  const { model } = battle;
  const record = model.attributes;
  const kinds: AttackKind[] = canPowerAttack() ? ['normal', 'power'] : ['normal'];
  const [low, high] = [staminaRange(record, 'normal'), staminaRange(record, 'power')];
  return {
    title: text('choose_attack'),
    options: kinds.map((type) => ({
      ...attackLookOf(record, type),
      type,
      amounts: amountsText(type === 'power' ? high : low, text('stamina')),
      chosen: type === battle.attack_type,
    })),
    units: [{ icon: 'icon-stamina text-moss', unit: text('stamina') }],
    select: 'bb_boss_attack_type_cancel',
    range: staminaRange(record, battle.attack_type),
    pick: (kind) => {
      battle.attack_type = kind;
      return staminaRange(record, kind);
    },
    save: (amount) => {
      const isPower = battle.attack_type === 'power';
      const { normal = 0, power = 0 } = record.stamina ?? {};
      model.set('stamina', { normal, power, last_normal: !isPower && amount, last_power: isPower && amount });
      battle.stamina = amount;
      battle.drawButtonRows();
    },
  };
}

export function healChoice(battle: BossScene): Choice {
  const { model } = battle;
  const range = energyRange(model.attributes);
  return {
    title: text('set_heal'),
    options: [{ name: text('healing'), image: energyPicture(), amounts: amountsText(range, text('energy')) }],
    units: [{ icon: 'icon-energy text-frost', unit: text('energy') }],
    select: 'bb_boss_select_heal',
    range,
    save: (amount) => {
      const { min_heal_value = 0, max_heal_value = 0 } = model.get('energy') ?? {};
      model.set('energy', { min_heal_value, max_heal_value, last_heal: amount });
      battle.energy = amount;
      battle.drawButtonRows();
    },
  };
}

export function healAndAttackChoice(battle: BossScene, combo: HealAndAttack): Choice {
  const { model } = battle;
  const min = numberIn(combo.min_value);
  const isEven = flagIn(combo.ratio_one_to_one);
  const energy = { icon: 'icon-energy text-frost', unit: text('energy') };
  const stamina = { icon: 'icon-stamina text-moss', unit: text('stamina') };
  return {
    title: text('choose_both'),
    options: [
      {
        name: text('heal_amount'),
        image: energyPicture(),
        amounts: amountsText({ min, max: numberIn(combo.max_en_value) }, text('energy')),
        badge: 'frost',
      },
      {
        name: text('attack_amount'),
        image: attackLookOf(model.attributes, 'normal').image,
        amounts: amountsText({ min, max: numberIn(combo.max_st_value) }, text('stamina')),
        badge: 'ember',
      },
    ],
    units: isEven ? [energy, { ...stamina, unit: `& ${text('stamina')}` }] : [stamina],
    note: isEven ? '' : text('calculated'),
    select: 'bb_boss_attack_heal_menu_select',
    range: comboRange(combo),
    badges: (amount) => [energyForStamina(amount, combo), amount],
    save: (stamina) => {
      if (!combo.last_amounts) return;
      model.set('attack_heal_combo', { ...combo, last_amounts: { stamina, energy: energyForStamina(stamina, combo) } });
      battle.drawButtonRows();
    },
  };
}

/** Returns the layout that the battle isn't using. */
export function otherLayout(battle: BossScene): Layout {
  const { model, energy, stamina, attack_type } = battle;
  const isOneButton = hasOneButton(model.attributes);
  const choose = () => {
    model.set('attack_heal_combo_layout', !isOneButton);
    battle.drawButtonRows();
    askInBackground(`toggle_raid_attack_heal_combo_layout/${model.get('id')}`);
  };
  const other = isOneButton
    ? { name: text('original'), count: text('two_buttons'), buttons: [button('heal'), button('attack')] }
    : { name: button('heal_attack'), count: text('one_button'), buttons: [button('heal_attack')] };
  const badges = isOneButton ? { energy, stamina } : model.get('attack_heal_combo')?.last_amounts;
  const tools = [
    { image: energyPicture(), colour: 'frost', badge: badges?.energy },
    { image: attackLookOf(model.attributes, attack_type).image, colour: 'ember', badge: badges?.stamina },
  ];
  return { ...other, tools, choose };
}
