import $ from 'jquery';
import type { ZEPView } from '../../views/zep-view';

/**
 * Replaces the pane below the tabs, so that a late answer for the previous tab can't draw into this one. The pane has a
 * place for buttons, `gifts_action_content`, and one for the list, `gifts_content`.
 */
export function openPane(view: ZEPView): void {
  view.setElement($(view.markup('gifts_pane_template', 'gifts')).replaceAll('#gifts_pane'));
  $('#page_wrapper').scrollTop(0);
}
