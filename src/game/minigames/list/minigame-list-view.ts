import $ from 'jquery';
import { enterContext, load, OrrinMobile } from '../../application';
import { header } from '../../application/navigation/screens';
import { drawRows } from '../../shell';
import { listOf } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';
import type { MinigameList } from '../answers';

/** The list of minigames, which players know as challenges. */
export class MinigameListView extends ZEPView {
  override render(): Promise<void> {
    return load('load_minigame_list/all', (answer) => this.load(answer));
  }

  load({ minigames }: MinigameList): void {
    header().setTitle(this.getText('header.challenges'));
    $('#game_content').html(this.markup('mini_game_list_template', 'minigame'));
    this.setElement($('#minigame_master_container'));
    const games = listOf(minigames).map((game) => ({ game }));
    drawRows(this, '#minigame_items', 'MinigameItemView', games);
    // Enter this context wherever the player came from, because the lock of the feature depends on it.
    enterContext(this, 'inline', 'mini_game_view');
    OrrinMobile.setAnalyticsScreen('minigame_view_list');
  }
}
