import $ from 'jquery';
import type { Markup, TemplateId } from '../../../framework/names';
import { addLayer, OrrinMobile } from '../../application';
import { chooseAmount, showRefusal } from '../../shell';
import { flagIn, isEmpty, percentOf } from '../../views/server-values';
import type { ToastText } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import type { MinigameModel } from '../minigame-model';
import { MinigameBasePlayView } from '../play/minigame-base-play-view';
import type { CardGame, HandAnswer, PlayingCard } from './answers';
import { faceOf } from './cards';
import { type Call, gameUpdateIn, isOver, outcomeOf, progressOf } from './hand';
import { handToast, resultOf } from './result';

const SIDES = ['dealer', 'player'] as const;
type Side = (typeof SIDES)[number];

/** A card game. The dealer shows a card, and the player guesses whether the next one is higher or lower. */
@view<MinigamePlayViewHighRoller>({
  events: {
    'click #bb_highroller_wager_button': 'openWagerPanel',
    'click #bb_wager_accept_button': 'closerWagerPanel',
    'click #highroller_deal_card_button': 'dealCard',
    'click #highroller_high_card_button': 'playerHighCard',
    'click #highroller_low_card_button': 'playerLowCard',
    'click #minigame_highroller_response_container': 'closeResponse',
    'click #highroller_reset_button': 'resetMinigame',
    'click #highroller_go_back_button': 'goBack',
  },
})
export class MinigamePlayViewHighRoller extends MinigameBasePlayView {
  protected readonly context = 'mini_game_high_roller_play_view';
  /** Chips that the player bets on the next hand. */
  private wager = 1;
  /** "deal" lasts from the dealer's card to the player's guess. In "response" the table shows a finished hand. */
  private state: 'wager' | 'deal' | 'response' = 'wager';
  /** True while a card is being requested. */
  private locked = false;

  private get game(): CardGame {
    return this.model.attributes;
  }

  open(game: MinigameModel): void {
    this.wager = 1;
    this.drawTable(game);
  }

  /** Also redraws the progress, the achievement and the buttons, which any update can change. */
  override applyUpdate(update?: Partial<CardGame> | null): void {
    super.applyUpdate(update);
    if (!update) return;
    this.renderProgress();
    this.renderAchievements();
    this.renderButtons();
  }

  // --- the wager

  openWagerPanel(): void {
    const { wager, invalid } = this.framework.config('minigame_settings').high_roller;
    const wagers = Array.from({ length: wager.max }, (_, place) => place + 1).filter((each) => !invalid.includes(each));
    const chooser = $(this.draw('highroller_wager_choice_template')).appendTo(this.$el);
    chooseAmount(chooser.find('#highroller_wager_amount'), {
      value: wagers.indexOf(this.wager),
      min: 0,
      max: wagers.length - 1,
      text: (place) => wagers[place] ?? 1,
      onChange: (place) => {
        this.wager = wagers[place] ?? 1;
        this.$('.highroller-wager').text(this.wager);
      },
      ids: { less: 'bb_highroller_decrease_wager', more: 'bb_highroller_increase_wager' },
    });
    addLayer(this, { el: chooser.get(0), close: this.closerWagerPanel });
  }

  closerWagerPanel(): void {
    this.$('#highroller_wager_choice').remove();
  }

  // --- a hand

  /** Deals the dealer's card. If a finished hand is still on the table, it only clears the table. */
  async dealCard(tap: ViewEvent): Promise<void> {
    if (this.state === 'response') this.resetGame();
    else if (this.state === 'wager') {
      this.state = 'deal';
      await this.requestCard(tap, 'dealer', { wager: this.wager }, ({ achievement, game_timer }) =>
        this.applyUpdate({ ...(!isEmpty(achievement) && { achievement }), ...(game_timer && { game_timer }) }),
      );
    }
  }

  playerHighCard(tap: ViewEvent): Promise<void> {
    return this.handleUserCardSelection(tap, 'higher');
  }

  playerLowCard(tap: ViewEvent): Promise<void> {
    return this.handleUserCardSelection(tap, 'lower');
  }

  closeResponse(): void {
    this.$('#highroller_result').empty();
  }

  async resetMinigame(tap: ViewEvent): Promise<void> {
    const { id: minigame_id, total_targets } = this.game;
    await this.move(tap, 'reset_minigame/', {
      data: { minigame_id },
      draw: ({ minigame, status, game_timer }) => {
        const begun = { active: true, targets_left: total_targets };
        this.model.applyUpdate({ ...begun, ...minigame, ...status, ...(game_timer && { game_timer }) });
        // This may be a new game with other timers: draw everything again.
        this.drawTable(this.model);
      },
      refused: (msg) => {
        showRefusal(msg);
        // The next game may already have begun on another device, or there may be none.
        this.refreshOrLeave();
      },
    });
  }

  private async handleUserCardSelection(tap: ViewEvent, call: Call): Promise<void> {
    if (this.locked) return;
    this.state = 'response';
    await this.requestCard(
      tap,
      'player',
      { bet_type: call },
      (answer) => this.renderHandResponse(answer, call),
      handToast(call),
    );
  }

  /** Requests a card for one side. Its place stays empty until the server answers. */
  private async requestCard(
    tap: ViewEvent,
    side: Side,
    data: object,
    draw: (answer: HandAnswer) => void,
    toast?: (answer: HandAnswer) => ToastText,
  ): Promise<void> {
    const isPresent = this.trackPresence();
    this.locked = true;
    this.card(side).addClass('away');
    this.renderButtons();
    await this.move(tap, 'deal_card/', {
      data: { game: this.game.id, ...data },
      expects: ({ txn, cards, process }) => flagIn(txn) && (cards?.[side]?.symbol || process),
      draw: (answer) => {
        this.locked = false;
        for (const each of SIDES) this.renderCard(each, answer.cards?.[each]);
        draw(answer);
        this.renderButtons();
      },
      refused: (msg, answer) => {
        this.renderError(answer, msg);
        // The player may have spent the chips on another device.
        this.refresh();
      },
      toast,
    });
    // No card came, so the hand is over.
    if (isPresent() && this.locked) this.resetGame();
  }

  private renderError(answer: HandAnswer, msg?: string): void {
    const key = 'minigame_highroller_error_modal';
    const modal = this.framework.getPersistentView(key, 'MinigameHighRollerErrorModal', { game_view: this });
    if (modal) modal.render(answer, msg);
  }

  // --- drawing

  private drawTable(game: MinigameModel): void {
    this.openOverlay(game, this.draw('mini_game_play_high_roller_template'));
    this.renderProgress();
    this.renderAchievements();
    this.resetGame();
  }

  private draw(template: TemplateId, vars?: object): Markup {
    return this.markup(template, ['minigame', 'minigame_highroller'], { wager: this.wager, ...vars });
  }

  private resetGame(): void {
    this.state = 'wager';
    this.locked = false;
    this.closeResponse();
    for (const side of SIDES) this.clearCard(side);
    this.renderButtons();
  }

  private renderButtons(): void {
    const { locked } = this;
    const template = isOver(this.game)
      ? 'minigame_highroller_play_again_template'
      : locked || this.state === 'deal'
        ? 'minigame_highroller_pick_buttons_template'
        : 'minigame_highroller_wager_buttons_template';
    this.$('#highroller_buttons').html(this.draw(template, { locked }));
  }

  private renderProgress(): void {
    const { wins, total, count, lit } = progressOf(this.game);
    const before = this.$('.highroller-wins .lit').length;
    const isNew = (place: number) => place >= before && !OrrinMobile.shouldDisableAnimations();
    const shields = Array.from({ length: count }, (_, place) =>
      place < lit ? `lit ${isNew(place) ? 'pop-in' : ''}` : '',
    );
    this.$('.highroller-wins').html(this.draw('highroller_progress_template', { shields, count, wins, total }));
  }

  private renderAchievements(): void {
    const { image, text, completed, count } = this.game.achievement ?? {};
    const vars = {
      src: image ? this.framework.config('framework.cdn_url') + image : this.getImage('default_ach_icon'),
      title: text ?? this.getText('minigame_highroller.no_achievement'),
      done: percentOf(completed, count),
    };
    this.$('#highroller_achievement').html(this.draw('highroller_achievement_template', vars));
  }

  private card(side: Side): JQuery {
    return this.$(`#highroller_${side}_card`);
  }

  private renderCard(side: Side, card?: PlayingCard): void {
    this.card(side).removeClass('away');
    if (!card || isEmpty(card.symbol)) return;
    const isTurned = !OrrinMobile.shouldDisableAnimations();
    const face = this.draw('highroller_card_contents_template', faceOf(card));
    this.card(side).removeClass('down').toggleClass('turned', isTurned).html(face);
  }

  /** Puts a card face down. A card that was turned up slides off the table. */
  private clearCard(side: Side): void {
    const card = this.card(side);
    if (card.hasClass('turned')) {
      const old = card.clone().removeAttr('id').removeClass('turned').addClass('swept').insertAfter(card);
      old.one('animationend', () => old.remove());
    }
    card.attr('class', 'prize playing-card down').parent().removeClass('rays gold');
    card.html(side === 'player' ? this.draw('highroller_card_back_wager_template') : '');
  }

  private renderHandResponse(answer: HandAnswer, call: Call): void {
    this.applyUpdate(gameUpdateIn(answer));
    this.card('player')
      .parent()
      .toggleClass('rays gold', outcomeOf(answer) === 'win');
    const { game_name } = this.game;
    this.$('#highroller_result').html(resultOf(this, answer, { call, wager: this.wager, game_name }));
  }
}
