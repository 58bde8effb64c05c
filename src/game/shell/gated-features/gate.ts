import $ from 'jquery';
import { OrrinMobile } from '../../application';
import type { Gate } from '../../config/gates';
import { ZEPLanguage } from '../../plugins';
import type { GatedInfo } from './info-panel-view';

/** Makes the buttons of a feature explain it instead of opening it. */
export function applyGate(gate: Gate, info: GatedInfo): void {
  const { framework } = OrrinMobile;
  for (const id of gate.elements_to_hide || []) $(`#${id}`).addClass('hide-overload');
  for (const [index, id] of gate.bb_ids.entries()) {
    // Without their id and class the buttons no longer have their usual tap handlers.
    const button = $(`#${id}`).attr('id', `${id}_disabled`);
    button.removeClass(gate.bb_classes[index] ?? '');
    if (!gate.overlay_template_id) continue;
    const vars = ZEPLanguage.extend('gated_features_info', lockTemplateVars(`${id}_locked_overlay`, gate, info));
    button.append(framework.html(gate.overlay_template_id, vars)).addClass(gate.on_click_class).data(info);
    if (!info.unlocked) styleAsLocked(button, gate);
  }
}

/** Restores the buttons of a feature. Buttons without a gate don't change. */
export function removeGate({ bb_ids, bb_classes, elements_to_hide, on_click_class }: Gate): void {
  for (const [index, id] of bb_ids.entries()) {
    const button = $(`#${id}_disabled`).attr('id', id);
    button.children('.gated-badge').remove();
    button.removeClass(['gated-grayscale', on_click_class]).addClass(bb_classes[index] ?? '');
    button.removeData(['info_id', 'unlock_lvl', 'unlocked']);
  }
  for (const id of elements_to_hide || []) $(`#${id}`).removeClass('hide-overload');
}

function lockTemplateVars(id: string, gate: Gate, { info_id, unlock_lvl, unlocked }: GatedInfo): object {
  const overlay_align_class = gate.overlay_align_class || '';
  return { ...gate, id, key: info_id, unlock_lvl, unlocked, lock: unlocked ? 'unlock' : 'lock', overlay_align_class };
}

function styleAsLocked(button: JQuery, { apply_gray_scale, bb_change_color }: Gate): void {
  if (apply_gray_scale) button.addClass('gated-grayscale');
  if (!bb_change_color) return;
  const { remove_class, add_class } = bb_change_color;
  button.find(`.${remove_class}`).addBack(`.${remove_class}`).removeClass(remove_class).addClass(add_class);
}
