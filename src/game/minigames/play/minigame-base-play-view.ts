import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { Answers, Markup, Path } from '../../../framework/names';
import { enter, OrrinMobile, player } from '../../application';
import { ASIDES } from '../../application/navigation/context-options';
import type { Context } from '../../application/navigation/contexts';
import { formatted, openPanel } from '../../shell';
import { askQuietly } from '../../views/asking';
import type { Tapped } from '../../views/buying';
import { flagIn } from '../../views/reading';
import { wordsIn } from '../../views/refusals';
import { type News, settle } from '../../views/trading';
import { view, ZEPView } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { Minigame, MinigameAnswer } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { timeOf } from './clocks';
import { MiniGameHeader } from './minigame-header';

/** What a move's answer leads to. */
interface Move<A> {
  data?: object;
  /** Without it the move wasn't made, whatever else the answer says. */
  brings?: (answer: A) => unknown;
  draw(answer: A): void;
  refused(msg: string | undefined, answer: A): void;
  /** For who has left by then, if not the server's words. */
  news?(answer: A): News;
}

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
export abstract class MinigameBasePlayView extends ZEPView<MinigameModel> {
  protected abstract readonly context: Context;
  private readonly header = new MiniGameHeader(this);
  /** The server has heard that the player plays. Nobody reads its answer. */
  private has_told = false;

  abstract open(game: MinigameModel): void;

  postInit(): void {
    this.framework.subscribe(this, 'minigame');
    // Not every answer of a game tells of favor points, and a new level brings some.
    this.listenTo(player(), 'change:offer_num', (_player, offer: number) => this.model?.set({ offer }));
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
    enter(this, 'fullscreen', this.context, { revertable_targets: [...ASIDES] });
    this.header.draw();
    if (!this.has_told) askQuietly(`do_minigame_payoutlist/${record.id}`);
    this.has_told = true;
    this.welcome(record);
  }

  /** What an answer says of the game counts before anything else in it is drawn. */
  follow(news?: Partial<Minigame> | null): void {
    if (!news) return;
    this.model.follow(news);
    this.header.update();
  }

  /**
   * What the player does in the game: one thing at a time. It shows by itself that it is under way. When the answer gets
   * lost nobody knows what was done, so that the game is asked for.
   */
  protected async move<P extends Path>(
    tap: Tapped,
    path: P,
    { data, brings, draw, refused, news = plainWordsIn }: Move<Answers[P]>,
  ): Promise<void> {
    const isPresent = this.presence();
    // Nobody remembers a tap by the time the connection is back.
    const answer = await this.buy(tap, path, { data, can_queue: false, suppress_load_fn: true });
    if (answer && isPresent()) this.follow((answer as MinigameAnswer).minigame);
    const renew = () => void (answer === null && isPresent() && this.renew());
    const told = { refused, renew, news: (_brought: unknown, all: Answers[P]) => news(all) };
    settle(answer, isPresent(), { brings, draw: (_brought, all) => draw(all), ...told });
  }

  /** How the game stands, after an answer that got lost. */
  renew(): void {
    this.askAgain(`load_minigame/${this.model.get('id')}`, ({ minigame }) => this.follow(minigame));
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

/** In passing it is told without markup. */
const plainWordsIn = (answer: unknown): string =>
  $('<p></p>')
    .html(formatted(wordsIn(answer)))
    .text();
