import $ from 'jquery';
import type { ZEPView } from '../../views/zep-view';

/**
 * Each tab stands on ground of its own, so that a late answer to the one before finds nobody there. What can be done
 * goes into `gifts_action_content`, what there is into `gifts_content`.
 */
export function newGround(view: ZEPView): void {
  view.setElement($(view.markup('gifts_ground_template', 'gifts')).replaceAll('#gifts_ground'));
  $('#page_wrapper').scrollTop(0);
}
