import $ from 'jquery';
import { enterContext } from '../../application';
import { loadInto, withPlainSpaces } from '../../shell';
import { listOf } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { GameFeed, Minigame } from '../answers';

/** The log of a game. It covers the game but not its header. */
export class MiniGameFeedView extends ZEPView {
  override render({ id, game_type }: Minigame): void {
    $('#minigame_feed_container').remove();
    const title = this.getText('minigame.feed');
    this.setElement($(this.markup('minigame_feed_template', 'minigame', { title })).appendTo('#minigame_overlay'));
    enterContext(this, 'fullscreen', 'minigame_feed', { dont_trigger_outgoing_cb: true, prevent_redirect: true });
    loadInto(this, '#minigame_feed_content', `do_minigame_feed/${id}`, (answer) =>
      this.renderFeed(answer, ammoIcon(game_type)),
    );
  }

  close(): void {
    this.$el.remove();
  }

  private renderFeed({ feed_items }: GameFeed, icon: string): void {
    const rows = feedRows(feed_items, icon);
    this.$('#minigame_feed_content').html(this.markup('mini_game_modal_feed_template', 'minigame', { rows }));
  }
}

export const feedRows = (items: GameFeed['feed_items'], icon: string) =>
  listOf(items).map(({ text }) => ({ ...entryOf(text), icon }));

/** Splits an entry such as "Day 3: opened at 12:30" at the first colon into its title and its text. */
function entryOf(entry: string): { title: string; text: string } {
  const [title = '', ...rest] = withPlainSpaces(entry).split(':');
  return rest.length ? { title: `${title}:`, text: rest.join(':') } : { title: '', text: title };
}
