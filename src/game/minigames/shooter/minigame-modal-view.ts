import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { addLayer } from '../../application';
import { drawRows } from '../../shell';
import { listOf } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { GameFeed, Tier } from '../answers';
import { feedRows } from '../panels/minigame-feed-view';
import { chaptersOf, gainsOfPayout, payoutRows } from '../panels/payouts';
import type { GameView } from '../play/game-view';
import type { HowToAnswer, PayoutList } from './answers';

export interface Sections {
  how_to: HowToAnswer;
  store: Tier[] | Record<string, Tier>;
  feed: GameFeed;
  payout: PayoutList;
}
export type Section = keyof Sections;

const TITLES = {
  how_to: 'minigame.how_to',
  store: 'minigame.store',
  feed: 'minigame.game_feed',
  payout: 'minigame.payout_list',
} as const;

/** The card with the shooter's help, log, payouts or store. */
@view<MinigameModalView>({ events: { 'click .bb_close_mini_game_modal': 'closeModal' } })
export class MinigameModalView extends ZEPView {
  private game!: GameView;

  override render<S extends Section>(game: GameView, section: S, content: Sections[S]): void {
    this.game = game;
    $('#mini_game_modal_shade').remove();
    const frame = this.markup('mini_game_modal_shooter_template', 'minigame', { title: this.getText(TITLES[section]) });
    this.setElement($(frame).prependTo('#mobile_wrapper'));
    addLayer(this, { close: this.closeModal });
    const draw: (content: Sections[S]) => void = this.sections[section];
    draw(content);
  }

  closeModal(): void {
    this.$el.remove();
  }

  private readonly sections: { [S in Section]: (content: Sections[S]) => void } = {
    how_to: (help) => {
      const vars = { chapters: chaptersOf(help, help.intro2) };
      this.drawContent(this.markup('minigame_chapters_template', 'minigame', vars));
    },
    store: (tiers) => {
      this.drawContent(this.markup('mini_game_modal_store_shooter_template', 'minigame'));
      const rows = listOf(tiers).map((tier, place) => ({ game: this.game, tier: { tier: place + 1, ...tier } }));
      drawRows(this, '#minigame_store_items', 'MinigameStoreItemView', rows);
    },
    feed: ({ feed_items }) => {
      const vars = { rows: feedRows(feed_items, ammoIcon(this.game.model.attributes.game_type)) };
      this.drawContent(this.markup('mini_game_modal_feed_template', 'minigame', vars));
    },
    payout: ({ clear_payout_title, clear_payout, single_payout_title, single_payout }) => {
      const bonus = listOf(clear_payout).map((each) => ({ gains: gainsOfPayout(each), items: listOf(each.items) }));
      const vars = { clear_payout_title, bonus, single_payout_title, rows: payoutRows(single_payout) };
      this.drawContent(this.markup('mini_game_modal_payout_shooter_template', 'minigame', vars));
    },
  };

  private drawContent(content: Markup): void {
    this.$('#mini_game_modal_content').html(content);
  }
}
