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
import { timeOf } from './clocks';
import { GameView } from './game-view';
import { MiniGameHeader } from './minigame-header';

/**
 * The base of games that cover the page, with header and tools around what they are played on. A game draws itself in
 * `open`, through `lay`, and makes its moves with `move`.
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
  /** The server has heard that the player plays. Nobody reads its answer. */
  private hasTold = false;

  postInit(): void {
    this.framework.subscribe(this, 'minigame');
    // Not every answer of a game tells of favor points, and a new level brings some.
    this.listenTo(player(), 'change:offer_num', (_player, offer: number) => {
      this.model?.set({ offer });
      if (this.el.isConnected) this.header.update();
    });
  }

  /** Only the game that the player sees is meant. */
  handleEvent(...[event]: EventOn<'minigame'>): void {
    if (event === 'render_shop' && this.el.isConnected) this.renderShop();
  }

  /** Covers the page with the game. Whatever lay over it before is gone. */
  protected lay(game: MinigameModel, content_html: Markup): void {
    $('#minigame_overlay').remove();
    this.model = game;
    const { attributes: record } = game;
    const vars = {
      ...record,
      icon: ammoIcon(record.game_type),
      // Others have it beside what is played.
      has_store: record.game_type === 'high_roller',
      time: timeOf(record),
      content_html,
    };
    this.setElement($(this.markup('minigame_frame_template', ['minigame', 'global'], vars)));
    this.$el.prependTo('#game_container');
    enterContext(this, 'fullscreen', this.context, { revertable_targets: [...DETOUR_CONTEXTS] });
    this.header.draw();
    if (!this.hasTold) askInBackground(`do_minigame_payoutlist/${record.id}`);
    this.hasTold = true;
    this.welcome(record);
  }

  override follow(news?: Partial<Minigame> | null): void {
    super.follow(news);
    if (news) this.header.update();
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

  /** The way back closes what lies over the game first. */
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
  private welcome({ id, show_help }: Minigame): void {
    const flag = `minigame_${id}`;
    if (!flagIn(show_help) || this.framework.isFlagSet(flag)) return;
    this.framework.setFlag(flag);
    this.renderHowToPlay();
  }
}
