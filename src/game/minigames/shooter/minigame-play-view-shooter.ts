import $ from 'jquery';
import { enterContext, OrrinMobile, player } from '../../application';
import { header } from '../../application/navigation/screens';
import { showRefusal } from '../../shell';
import type { Tapped } from '../../views/purchases';
import { ask } from '../../views/requests';
import { isEmpty } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { MinigameAnswer } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { loadGame, RELOAD } from '../open-game';
import { startClocks } from '../play/clocks';
import { GameView } from '../play/game-view';
import type { ShooterGame, ShotResponse } from './answers';
import { boardVars } from './board';
import type { Section, Sections } from './minigame-modal-view';
import { type Outcome, outcomeOf } from './outcome';

/** Icons of the targets, by the game's theme. */
const TARGETS: Partial<Record<string, string>> = { hunter: 'icon-raven' };

/**
 * A request only replaces others with the same `place`, so opening a card doesn't stop a running refresh of the board.
 */
const IN_CARD = { place: 'card' };

/** The shooting game: a target and a clip of shots. It replaces the list of games and keeps the page's header. */
@view<MinigamePlayViewShooter>({
  events: {
    'click .minigame-start-button-action': 'startGame',
    'click .minigame-shoot-button-action': 'doShoot',
    'click .response-close': 'resetTarget',
    'click .minigame-how-top-play-action': 'howToPlayModal',
    'click .minigame-store-action': 'storeModal',
    'click .minigame-feed-action': 'feedModal',
    'click .minigame-payout-action': 'payoutModal',
    'click .minigame-help-action': 'getHelpRequestData',
  },
})
export class MinigamePlayViewShooter extends GameView {
  private get game(): ShooterGame {
    return this.model.attributes;
  }

  open(game: MinigameModel): void {
    this.model = game;
    header().setTitle(this.getText('header.challenges'));
    const { background_img, container_theme_name: theme = '' } = this.game;
    const target = TARGETS[theme] ?? 'icon-target';
    const vars = { background_img, target, is_still: OrrinMobile.shouldDisableAnimations() };
    $('#game_content').html(this.markup('mini_game_play_shooter_template', 'minigame', vars));
    this.setElement($('#minigame_master_container'));
    this.render();
    // The page's header is still there, and leads to other screens. The back button then reloads the game.
    enterContext(this, 'inline', 'mini_game_shooter_play_view', { reopen: () => loadGame(game) });
  }

  override applyUpdate(update?: Partial<ShooterGame> | null): void {
    super.applyUpdate(update);
    if (update) this.render();
  }

  /** Redraws everything except the target, which may be animated, and removes the result of the last shot. */
  override render(): void {
    this.resetTarget();
    this.drawBoard();
  }

  private drawBoard(): void {
    const vars = boardVars(this.game);
    this.$el.toggleClass('cleared', vars.is_cleared);
    this.$('#minigame_board').html(this.markup('mini_game_board_shooter_template', ['minigame', 'global'], vars));
    startClocks(this);
  }

  // --- moves

  async startGame(tap: ViewEvent): Promise<void> {
    const { id } = this.game;
    OrrinMobile.logAnalyticsEvent('minigame', { action: 'start', id });
    await this.sendMove(tap, `do_minigame_start/${id}/${player().get('u_id')}`);
  }

  /** Shoots. The player can do so while the result of the last shot is still displayed. */
  async doShoot(tap: ViewEvent): Promise<void> {
    this.resetTarget();
    this.$el.addClass('aiming');
    await this.sendMove(tap, `do_minigame_shoot/${this.game.id}/${player().get('u_id')}`);
    this.$el.removeClass('aiming');
  }

  resetTarget(): void {
    this.$('.response-container').addClass('hide').empty();
    this.$('#target-area').removeClass('hit missed response-close');
  }

  private sendMove(tap: Tapped, path: `do_minigame_${'start' | 'shoot'}/${string}`): Promise<void> {
    return this.move(tap, path, {
      draw: (answer) => this.showOutcome(outcomeOf(answer)),
      refused: (msg, { response, minigame }) => {
        this.drawRefusal(msg, response);
        if (!minigame) this.refreshOrLeave();
      },
    });
  }

  /** Keeps the reason for the refusal on the screen. */
  override refreshOrLeave(): void {
    const show = ({ minigame }: MinigameAnswer) => {
      this.model.applyUpdate(minigame);
      this.drawBoard();
    };
    this.ask(`load_minigame/${this.game.id}`, show, RELOAD);
  }

  // --- results

  /** Shows a refusal over the picture if the server has sent any details, or else in the usual notice. */
  private drawRefusal(message?: string, response?: ShotResponse | null): void {
    const outcome = outcomeOf({ response: { ...response, txn: false, message } });
    if (message || outcome.shot || outcome.box?.can_buy) this.showOutcome(outcome);
    else showRefusal();
  }

  private showOutcome({ shot, box }: Outcome): void {
    const verdict = shot && this.getText(`minigame.${shot}`);
    const headline = shot && this.getText(shot === 'hit' ? 'minigame.payout_title' : 'minigame.payout_missed_title');
    const ammo_label_upper = box?.ammo_label_upper || this.game.ammo_label_upper;
    const vars = { ...box, verdict, headline, ammo_label_upper };
    if (box) {
      const markup = this.markup('mini_game_play_response_shooter_template', 'minigame', vars);
      this.$('.response-container').html(markup).removeClass('hide');
    }
    if (shot) this.$('#target-area').addClass(`${shot} response-close`);
    $('#page_wrapper').scrollTop(0);
  }

  // --- friends

  /** Loads the number of helping friends and then asks for help. `buy` ignores a second tap meanwhile. */
  async getHelpRequestData(tap: ViewEvent): Promise<void> {
    const isPresent = this.trackPresence();
    const path = `load_minigame_help_data/${this.game.id}` as const;
    const answer = await this.buy(tap, () => ask(path));
    if (!answer || !isPresent()) return;
    const { help } = answer;
    if (help && !isEmpty(help.helping)) this.applyUpdate({ friends_helping: help.helping });
    await this.sendHelpRequest();
  }

  private async sendHelpRequest(): Promise<void> {
    await this.transact(this.$('.minigame-help-action'), `do_minigame_request_help/${this.game.id}`, {
      expects: 'response',
      draw: (response) => this.showOutcome(outcomeOf({ generic_response: response })),
      refused: (msg) => {
        this.drawRefusal(msg);
        this.refreshOrLeave();
      },
      refresh: 'nothing',
    });
  }

  // --- cards

  howToPlayModal(): void {
    this.ask(`do_minigame_howtoplay/${this.game.id}`, (help) => this.renderMiniGameModal('how_to', help), IN_CARD);
  }

  storeModal(): void {
    const { id } = this.game;
    OrrinMobile.setAnalyticsScreen(`minigame_store_${id}`);
    const show = (tiers: Sections['store']) => this.renderMiniGameModal('store', tiers);
    const refused = (msg?: string) => {
      showRefusal(msg);
      this.refreshOrLeave();
    };
    this.ask(`do_minigame_store/${id}`, show, { ...IN_CARD, expects: 'items', refused });
  }

  feedModal(): void {
    this.ask(`do_minigame_feed/${this.game.id}`, (feed) => this.renderMiniGameModal('feed', feed), IN_CARD);
  }

  payoutModal(): void {
    const path = `do_minigame_payoutlist_shooter/${this.game.id}` as const;
    this.ask(path, (payouts) => this.renderMiniGameModal('payout', payouts), IN_CARD);
  }

  private renderMiniGameModal<S extends Section>(section: S, content: Sections[S]): void {
    const modal = this.framework.getPersistentView('minigame_modal_view_shooter', 'MinigameModalView');
    if (modal) modal.render(this, section, content);
  }
}
