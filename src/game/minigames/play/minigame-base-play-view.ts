import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { enterContext, OrrinMobile, player } from '../../application';
import { DETOUR_CONTEXTS } from '../../application/navigation/context-options';
import type { Context } from '../../application/navigation/contexts';
import { openPanel } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import { view } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { Minigame } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { staticTimeOf } from './clocks';
import { GameView } from './game-view';
import { MiniGameHeader } from './minigame-header';

/**
 * Base of the games that cover the whole page. It draws the header and the tools. A game draws its own content in
 * `open`, through `openOverlay`, and sends its moves with `move`.
 */
@view<MinigameBasePlayView>({
  events: {
    'click #minigame_header_back': 'goBack',
    'click #bb_minigame_close': 'goBack',
    'click .bb_minigame_header_token': 'renderShop',
    'click #bb_minigame_store': 'renderShop',
    'click #bb_minigame_feed': 'renderFeed',
    'click #bb_minigame_rewards': 'renderRewards',
    'click #minigame_share': 'renderShare',
    'click #minigame_help': 'renderHowToPlay',
  },
})
export abstract class MinigameBasePlayView extends GameView {
  protected abstract readonly context: Context;
  private readonly header = new MiniGameHeader(this);
  /** Whether the server has been told that the player is playing. */
  private hasReportedPlay = false;

  postInit(): void {
    this.framework.subscribe(this, 'minigame');
    // Follow the player's favor points: some answers of the game lack them, and a new level adds to them.
    this.listenTo(player(), 'change:offer_num', (_player, offer: number) => {
      this.model?.set({ offer });
      if (this.el.isConnected) this.header.update();
    });
  }

  /** Reacts only while this game is on the screen. */
  handleEvent(...[event]: EventOn<'minigame'>): void {
    if (event === 'render_shop' && this.el.isConnected) this.renderShop();
  }

  /** Covers the page with the game, in place of any other game. */
  protected openOverlay(game: MinigameModel, content_html: Markup): void {
    $('#minigame_overlay').remove();
    this.model = game;
    const { attributes: record } = game;
    const vars = {
      ...record,
      icon: ammoIcon(record.game_type),
      // The calendar has its own store button beside the doors.
      has_store: record.game_type === 'high_roller',
      time: staticTimeOf(record),
      content_html,
    };
    this.setElement($(this.markup('minigame_frame_template', ['minigame', 'global'], vars)));
    this.$el.prependTo('#game_container');
    enterContext(this, 'fullscreen', this.context, { revertable_targets: [...DETOUR_CONTEXTS] });
    this.header.draw();
    if (!this.hasReportedPlay) askInBackground(`do_minigame_payoutlist/${record.id}`);
    this.hasReportedPlay = true;
    this.showFirstHelp(record);
  }

  override applyUpdate(update?: Partial<Minigame> | null): void {
    super.applyUpdate(update);
    if (update) this.header.update();
  }

  // --- around the game

  renderShop(): void {
    openPanel('minigame_panel_view', 'MiniGamePanelView', (panel) => panel.showStore(), { options: { game: this } });
  }

  renderShare(): void {
    openPanel('minigame_panel_view', 'MiniGamePanelView', (panel) => panel.showFriends(), { options: { game: this } });
  }

  renderFeed(): void {
    const feed = this.framework.getPersistentView('minigame_feed_view', 'MiniGameFeedView');
    if (feed) feed.render(this.model.attributes);
  }

  renderRewards(): void {
    this.showRules('rewards');
  }

  renderHowToPlay(): void {
    this.showRules('how_to');
  }

  // --- leaving

  /** Goes back. If something covers the game, such as the log, only that closes. */
  goBack(): void {
    OrrinMobile.revertContext();
  }

  close(): void {
    this.$el.remove();
  }

  private showRules(section: 'rewards' | 'how_to'): void {
    const modal = this.framework.getPersistentView('minigame_new_modal_view', 'MiniGameNewModalView');
    if (modal) modal.render(this.model.attributes, section);
  }

  /** The help opens by itself once for each game on a device. */
  private showFirstHelp({ id, show_help }: Minigame): void {
    const flag = `minigame_${id}`;
    if (!flagIn(show_help) || this.framework.isFlagSet(flag)) return;
    this.framework.setFlag(flag);
    this.renderHowToPlay();
  }
}
