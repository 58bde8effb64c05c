import $ from 'jquery';
import { drawAll } from '../../views/first-sight';
import { isSame } from '../../views/reading';

/** Where a row has led. Who comes from anywhere else begins at the top. */
const RESULTS = '#quest_response_container, #fight_response_content, #boss_battle_details';

/** How far the player had scrolled a page when they left it for what came of a tap on a row. */
export class KeptPlace {
  private left?: { list: unknown; top: number };

  keep(list: unknown): void {
    this.left = { list, top: $('#page_wrapper').scrollTop() ?? 0 };
  }

  /** Asked before the list is drawn. What it gives leads back to the row once that is done. */
  wayBackTo(list: unknown): () => void {
    const { left } = this;
    this.left = undefined;
    if (!left?.top || !isSame(left.list, list) || !$(RESULTS).length) return () => {};
    return () => {
      drawAll();
      $('#page_wrapper').scrollTop(left.top);
    };
  }
}
