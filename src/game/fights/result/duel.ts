// Draws both fighters on the result screen.
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { clearDuel, markWinner, type Side } from '../../shell';
import { type Numeric, numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { Armed, FightAnswer } from '../answers';

/** This character faces the wrong way and must be mirrored. */
const MIRRORED_PICTURE = 'mobile_char_a.png';
/** In pixels. */
const PICTURE_WIDTH = 150;

/** Returns the template variables that don't change while the screen is open. */
export function fightersIn({ user, target, atk_type }: FightAnswer, isGuided: boolean): object[] {
  const isTurned = ZEPImageManager.getFilenameFromUrl(user?.src ?? '') === MIRRORED_PICTURE;
  return [
    {
      ...user,
      side: 'user',
      psrc: user?.psrc ?? user?.src,
      vanity_data: { ...user?.vanity_data, width: PICTURE_WIDTH },
      look: isTurned ? 'mirrored' : '',
      icon: 'icon-crown',
      followers: user?.gen_count,
    },
    {
      ...target,
      side: 'target',
      vanity_data: { ...target?.vanity_data, width: PICTURE_WIDTH },
      look: atk_type === 'attack_dead' ? 'undead' : '',
      icon: 'icon-clan',
      followers: target?.ally,
      tip: 'hired_tip',
      link: !isGuided && target?.u_id,
    },
  ];
}

/** Updates health, damage and armed items, which change with each attack. */
export function updateFighters(view: ZEPView, answer: FightAnswer, isGuided: boolean): void {
  const { response = {}, user, target, items, atk_type } = answer;
  clearDuel(view.$('.duel'));
  updateFighter(view, 'user', user?.hp_prog, response.hp, items?.user, !isGuided);
  updateFighter(view, 'target', atk_type === 'attack_dead' ? 0 : target?.hp_prog, response.dam, items?.target);
}

export function setHealth(view: ZEPView, side: Side, percent?: Numeric): void {
  view.$(`.${side} > .bar > i`).css('width', `${Number(percent) || 0}%`);
}

/** Marks the winner. `hasStruck` is false for a blocked attack. */
export function showWinner(view: ZEPView, won: boolean, hasStruck = true): void {
  const verdicts = { won: ZEPLanguage.fetch('fight_response.won'), lost: ZEPLanguage.fetch('fight_response.lost') };
  markWinner(view.$('.duel'), won ? 'user' : 'target', verdicts, hasStruck);
}

function updateFighter(
  view: ZEPView,
  side: Side,
  health?: Numeric,
  lost?: Numeric,
  armed?: Armed | null,
  own = false,
): void {
  setHealth(view, side, health);
  const damage = numberIn(lost) > 0 ? `-${lost} ${ZEPLanguage.fetch('fight_response.dmg')}` : '';
  view.$(`.${side} > .bar > b`).text(damage);
  const arms = view.markup('fight_item_template', 'fight_response', { slots: slotsOf(armed), own });
  view.$(`.${side} > .fighter-arms`).html(arms);
}

function slotsOf(armed?: Armed | null): { path: string }[] {
  const { weapon_1, weapon_2, weapon_3, armor, soldier, vehicle } = armed ?? {};
  // The soldier takes the last slot or, if a vehicle is there, the third one if it is free.
  const third = weapon_3 ?? armor ?? (vehicle && soldier);
  return [weapon_1, weapon_2, third, vehicle ?? soldier].map((item) => ({ path: item?.path ?? '' }));
}
