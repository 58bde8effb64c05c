import $ from 'jquery';
import { drawPendingRows } from '../../views/row-batches';
import { isSameId } from '../../views/server-values';

/** How far the player had scrolled a page when they left it for what came of a tap on a row. */
export class ReturnPosition {
  private saved?: { list: unknown; top: number };

  /** `results` are the screens that a row leads to. Who comes from anywhere else begins at the top. */
  constructor(private readonly resultScreens: string) {}

  save(list: unknown): void {
    this.saved = { list, top: $('#page_wrapper').scrollTop() ?? 0 };
  }

  /** Asked before the list is drawn. What it gives leads back to the row once that is done. */
  prepareRestore(list: unknown): () => void {
    const { saved } = this;
    this.saved = undefined;
    if (!saved?.top || !isSameId(saved.list, list) || !$(this.resultScreens).length) return () => {};
    return () => {
      drawPendingRows();
      $('#page_wrapper').scrollTop(saved.top);
    };
  }
}
