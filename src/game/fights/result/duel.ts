// Both fighters, as they stand after an attack.
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { clearDuel, markWinner, type Side } from '../../shell';
import { type Numeric, numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { Armed, FightAnswer } from '../answers';

/** This one looks away from the opponent. */
const TURNED = 'mobile_char_a.png';
/** Pixels. */
const WIDTH = 150;

/** What the template of the screen draws: who they are stays as long as the screen. */
export function fightersIn({ user, target, atk_type }: FightAnswer, isGuided: boolean): object[] {
  const isTurned = ZEPImageManager.getFilenameFromUrl(user?.src ?? '') === TURNED;
  return [
    {
      ...user,
      side: 'user',
      psrc: user?.psrc ?? user?.src,
      vanity_data: { ...user?.vanity_data, width: WIDTH },
      look: isTurned ? 'mirrored' : '',
      icon: 'icon-crown',
      followers: user?.gen_count,
    },
    {
      ...target,
      side: 'target',
      vanity_data: { ...target?.vanity_data, width: WIDTH },
      look: atk_type === 'attack_dead' ? 'undead' : '',
      icon: 'icon-clan',
      followers: target?.ally,
      tip: 'hired_tip',
      link: !isGuided && target?.u_id,
    },
  ];
}

/** Health, damage and arms change with each attack. */
export function updateFighters(view: ZEPView, answer: FightAnswer, isGuided: boolean): void {
  const { response = {}, user, target, items, atk_type } = answer;
  clearDuel(view.$('.duel'));
  updateFighter(view, 'user', user?.hp_prog, response.hp, items?.user, !isGuided);
  updateFighter(view, 'target', atk_type === 'attack_dead' ? 0 : target?.hp_prog, response.dam, items?.target);
}

export function setHealth(view: ZEPView, side: Side, percent?: Numeric): void {
  view.$(`.${side} > .bar > i`).css('width', `${Number(percent) || 0}%`);
}

/** Who has won, and whether the blow came through. */
export function showWinner(view: ZEPView, won: boolean, hasStruck = true): void {
  const words = { won: ZEPLanguage.fetch('fight_response.won'), lost: ZEPLanguage.fetch('fight_response.lost') };
  markWinner(view.$('.duel'), won ? 'user' : 'target', words, hasStruck);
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
  // A warrior stands in one place only.
  const third = weapon_3 ?? armor ?? (vehicle && soldier);
  return [weapon_1, weapon_2, third, vehicle ?? soldier].map((item) => ({ path: item?.path ?? '' }));
}
