import $ from 'jquery';
import { drawPendingRows } from '../../views/row-batches';
import { isSameId } from '../../views/server-values';

/** Restores a list's scroll position when the player returns from the screen that a row has opened. */
export class ReturnPosition {
  private saved?: { list: unknown; top: number };

  /** `resultScreens` selects the screens that a row opens. Players who come from other screens start at the top. */
  constructor(private readonly resultScreens: string) {}

  save(list: unknown): void {
    this.saved = { list, top: $('#page_wrapper').scrollTop() ?? 0 };
  }

  /** Call this before drawing the list. It returns a function that restores the position: call that one afterwards. */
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
