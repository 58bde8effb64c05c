import $ from 'jquery';
import _ from 'underscore';
import type { EventOn } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { enterContext, OrrinMobile, player } from '../../application';
import { DETOUR_CONTEXTS } from '../../application/navigation/context-options';
import { fights, header, inlineCard } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { heal, loadHealOffer, medicMarkup, type OutcomeColor, safeMarkup, showOutcome, showRefusal } from '../../shell';
import { messageIn, refusalIn } from '../../views/refusals';
import { flagIn, isEmpty } from '../../views/server-values';
import { showResultInPassing } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import type { FightAnswer, FightResponse } from '../answers';
import {
  type Attack,
  attackForBounty,
  attackOn,
  attackOnUndead,
  type FightOrigin,
  fight,
  fightRandomOpponent,
} from '../attack';
import { canChooseStamina, chooseStamina, staminaOf } from '../stamina';
import { breakdownRows, strengthSummary } from './breakdown';
import { fightersIn, setHealth, showWinner, updateFighters } from './duel';
import { FightTools } from './fight-tools';
import { type Outcome, outcomeOf } from './outcome';
import { drop, gains, refusalNote } from './spoils';

const REFUSALS: Outcome['kind'][] = ['too_late', 'blocked', 'refused'];

/** Result of a fight, with buttons for the next attack. */
@view<BattleResponseView>({
  events: {
    'click #bb_fight_back_to_list': 'backToList',
    'click #bb_fight_attack_again': 'attack',
    'click #bb_random_fight': 'randomFight',
    'click #bb_fight_buy_stamina': 'buyStamina',
    'click #bb_fight_continue': 'endIntroduction',
    'click #bb_advance_ftue': 'advanceFtue',
    'click #attack_boost_button': 'setStaminaBoost',
    'click #fight_response_results_wrapper': 'closeOverlay',
    'click #bb_expand_fight_results': 'toggleFightResults',
    'click #fight_panel_heal': 'heal',
    'click #fight_panel_power_heal': 'powerHeal',
  },
})
export class BattleResponseView extends FightTools {
  private origin: FightOrigin = {};
  private outcome!: Outcome;
  /** Stamina that the next attack will spend. */
  private stamina = 1;
  private eliteAllies: FightResponse['elite_mob'];
  private nextButton: 'ready' | 'no_stamina' | 'disabled' = 'ready';

  postInit(): void {
    this.framework.subscribe(this, 'app');
    this.framework.subscribe(this, 'app_user');
    this.listenTo(player(), 'change:hp', () => this.handleHealthChange());
  }

  handleEvent(...[event]: EventOn<'app' | 'app_user'>): void {
    if (!this.el.isConnected) return;
    if (event === 'health_purchased' || event === 'health_earned') this.handleHealed();
    else if (event === 'stamina_purchased' || event === 'stamina_earned') this.allowAttack();
    // Ignore cards that close because this screen is just opening.
    else if (event === 'inline_card_dismissed' && OrrinMobile.isCurrentContext('battle_response_view')) {
      this.suggestRandomFight();
    }
  }

  /** Shows a result. Repeated attacks update the open screen, since the opponent is the same. */
  override render(origin: FightOrigin, answer: FightAnswer): void {
    const isSame = origin.attack_again && this.el.isConnected;
    // A refusal without an opponent can't be drawn as a fight.
    const isBare = () => !isSame && isEmpty(answer.target) && REFUSALS.includes(outcomeOf(answer, origin).kind);
    if (!answer.response || isBare()) {
      const msg = messageIn(answer);
      // An answer with only the player's record means that the fight took place.
      if (answer.response || msg || refusalIn(answer, 'user')) showRefusal(msg);
      return;
    }
    // The response may leave out the fighters, or send only those fields of the player's record that have changed.
    const { atk_type, hl_code, ...known }: FightAnswer = isSame ? this.answer : {};
    const [target, user, items] = [
      isEmpty(answer.target) ? known.target : answer.target,
      { ...known.user, ...answer.user },
      isEmpty(answer.items) ? known.items : answer.items,
    ];
    this.answer = { atk_type, hl_code, ...answer, target, user, items };
    this.origin = origin;
    this.outcome = outcomeOf(this.answer, origin);
    // Without an id, the opponent can't be attacked again.
    if (!target?.u_id) this.outcome.isOver = true;
    this.stamina = staminaOf(origin.stamina_boost);
    // Refusals don't contain the elite allies. Keep the known ones.
    if (!isSame || answer.response.elite_mob) this.eliteAllies = answer.response.elite_mob;
    if (answer.achievements) this.achievements = Object.values(answer.achievements);
    if (!isSame) this.drawScreen();
    this.drawState();
    enterContext(this, 'fullscreen', 'battle_response_view', { revertable_targets: [...DETOUR_CONTEXTS, 'chat_view'] });
    this.showOutcome();
  }

  renderFtueFight(answer: FightAnswer): void {
    this.render({}, answer);
  }

  /** Shows the result as a toast to players who have left the screen where they attacked. */
  showInPassing(answer: FightAnswer): void {
    const { msg = '' } = answer.response ?? {};
    // Toasts are markup, but the message about a fight isn't: it names the opponent.
    const isFight = outcomeOf(answer, {}).kind === 'fight';
    showResultInPassing(isFight ? { ...answer, response: { ...answer.response, msg: _.escape(msg) } } : answer);
  }

  // --- the next attack

  /** Attacks the same opponent again. */
  attack(): void {
    this.closeOverlay();
    const origin = { ...this.origin, stamina_boost: this.stamina, attack_again: true };
    fight(this, this.$('#bb_fight_attack_again'), this.nextAttack(), origin, () => {
      this.outcome.isOver = true;
      this.allowAttack();
    });
  }

  randomFight(): void {
    fightRandomOpponent(this, this.$('#bb_random_fight'), this.stamina, () => fights().showFight());
  }

  setStaminaBoost(): void {
    chooseStamina(this.stamina, (stamina) => {
      this.stamina = stamina;
      this.drawButtons();
    });
  }

  buyStamina(): void {
    header().buyStamina();
  }

  heal(tap: ViewEvent): void {
    this.buyHealth(tap);
  }

  powerHeal(tap: ViewEvent): void {
    this.buyHealth(tap, 'power');
  }

  // --- leaving

  /** Returns to the list where the fight was started. */
  backToList(): void {
    OrrinMobile.logAnalyticsEvent('battle', { action: 'return_to_list' });
    const { is_hitlist, is_rival } = this.origin;
    if (is_hitlist) fights().showHitlist();
    else if (is_rival) fights().showRivals();
    else fights().showFight({ stamina_boost: this.stamina });
  }

  close(): void {
    this.closeWithoutRedirect();
    OrrinMobile.revertContext('battle_response_view');
  }

  closeWithoutRedirect(): void {
    this.$el.remove();
  }

  advanceFtue(): void {
    this.framework.notify('updateFTUEStage', 'app');
  }

  // --- the panel

  /** Ends the introduction and shows the usual buttons. */
  endIntroduction(): void {
    this.answer.intro_active = false;
    this.closeOverlay();
    this.drawTools();
    this.drawButtons();
  }

  closeOverlay(): void {
    this.$('#fight_response_results_wrapper').addClass('hide');
    if (this.nextButton !== 'ready') this.allowAttack();
  }

  /** Shows or hides the breakdown. Stops the tap, which would close the panel. */
  toggleFightResults(tap: ViewEvent): void {
    tap.stopPropagation();
    const isOpen = !this.$('#expanded_fight_results').toggleClass('hide').hasClass('hide');
    this.$('#bb_expand_fight_results > i').attr('class', isOpen ? 'icon-arrow-down' : 'icon-arrow-up');
    this.$('.battle-drop, #fight_panel_heal, #fight_settings_button').toggleClass('hide', isOpen);
    const type = isOpen ? 'show' : 'hide';
    OrrinMobile.logAnalyticsEvent('battle', { action: 'show_detailed_results', type });
  }

  protected showNote(mood: OutcomeColor, note: object): void {
    this.showPanel(mood, this.markup('battle_response_msg_template', 'fight_response', note));
  }

  private showPanel(mood: OutcomeColor, markup: Markup): void {
    this.$('#fight_response_results').html(markup);
    showOutcome(this.$('#fight_response_results_wrapper'), mood);
  }

  /** Heals the player. If that fails, the offer stays open. */
  private async buyHealth(tap: ViewEvent, kind?: 'power'): Promise<void> {
    tap.stopPropagation();
    OrrinMobile.logAnalyticsEvent('battle', { action: kind ? 'powerHeal' : 'heal' });
    if (await heal(this, tap, kind)) this.closeOverlay();
  }

  // --- outcome

  private showOutcome(): void {
    const { framework, outcome } = this;
    const { kind, won } = outcome;
    const sound = won === undefined ? 'general_failure' : won ? 'battle_win' : 'battle_loss';
    if (kind === 'fight') {
      this.showFight();
      framework.notify('battle_completed', 'goals');
    } else if (kind === 'no_stamina') {
      inlineCard().render('no_stamina');
    } else {
      const { response = {} } = this.answer;
      const msg_html = response.msg ? refusalNote(response) : safeMarkup(ZEPLanguage.fetch('panel.refused'));
      if (kind === 'blocked') showWinner(this, false, false);
      this.showNote(kind === 'blocked' ? 'frost' : 'ember', { msg_html });
      if (kind === 'no_health') loadHealOffer(this, (offer) => this.showPanel('ember', offer));
    }
    OrrinMobile.playSoundEffect(sound);
  }

  private showFight(): void {
    const { answer, outcome } = this;
    const { response = {} } = answer;
    const { won, isKnockedOut } = outcome;
    const details = !player().isInFtue() && response.details;
    const vars = {
      won: String(won),
      gains: gains(answer, outcome),
      moving: !OrrinMobile.shouldDisableAnimations(),
      drop: drop(answer),
      strength: details && strengthSummary(details),
      rows: breakdownRows(answer),
      medic_html: medicMarkup(response.personal_medic),
      heal: isKnockedOut && { cost: response.formatted_cost, settings: !flagIn(response.medic_enabled) },
    };
    showWinner(this, Boolean(won));
    this.showPanel(won ? 'moss' : 'ember', this.markup('fight_response_results_template', 'fight_response', vars));
  }

  // --- updates from other parts of the game

  /** Removes the offer to heal when the player is at full health, even if the answer to it got lost. */
  private handleHealthChange(): void {
    if (!this.el.isConnected || !(this.outcome.isKnockedOut || this.outcome.kind === 'no_health')) return;
    const { hp = 0, hp_max = 1 } = player().attributes;
    if (hp < hp_max) return;
    this.handleHealed();
    this.closeOverlay();
  }

  /** Runs when the player has been healed. */
  private handleHealed(): void {
    const { hp = 0, hp_max = 1 } = player().attributes;
    this.outcome.isKnockedOut = false;
    setHealth(this, 'user', Math.round((100 * hp) / hp_max));
    this.allowAttack();
  }

  /** Suggests a random fight to low-level players who have outgrown their opponent. */
  private suggestRandomFight(): void {
    const { framework, answer, outcome } = this;
    const level = Number(player().get('lvl'));
    const isBeginner = level <= framework.config('ftue_free_refill_lvl');
    if (!this.canFightRandom() || !isBeginner || level <= Number(answer.target?.lvl)) {
      this.allowAttack();
      return;
    }
    outcome.offersRandom = true;
    this.nextButton = 'disabled';
    this.drawButtons();
  }

  private allowAttack(): void {
    // The message was about a problem that is now solved.
    if (this.outcome.kind !== 'fight') this.$('#pvp_result_message').empty();
    this.nextButton = this.outcome.isOver ? 'disabled' : 'ready';
    this.drawButtons();
  }

  private nextAttack(): Attack {
    const { atk_type, hl_code, target } = this.answer;
    const id = target?.u_id ?? '';
    if (atk_type === 'bounty_attack') return attackForBounty(id, hl_code);
    return atk_type === 'attack_dead' ? attackOnUndead(id) : attackOn(id, this.stamina);
  }

  // --- drawing

  private drawScreen(): void {
    header().setTitle(this.getText('header.battle'));
    const fighters = fightersIn(this.answer, this.isGuided());
    $('#game_content').html(this.markup('fight_response_template', 'fight_response', { fighters }));
    this.setElement($('#fight_response_content'));
  }

  /** Draws the parts that change with each attack. */
  private drawState(): void {
    const { answer, outcome } = this;
    // The panel shows refusals.
    this.$('#pvp_result_message').text((!REFUSALS.includes(outcome.kind) && answer.response?.msg) || '');
    updateFighters(this, answer, this.isGuided());
    this.drawTools();
    const isOff = outcome.isOver || outcome.kind === 'no_health';
    this.nextButton = outcome.kind === 'no_stamina' ? 'no_stamina' : isOff ? 'disabled' : 'ready';
    this.drawButtons();
  }

  private drawTools(): void {
    const { defense, attack } = this.eliteAllies ?? {};
    const allies = [
      defense && { ...defense, desc: this.getText('fight_response.elite_ally_defense_desc') },
      attack && { ...attack, desc: this.getText('fight_response.elite_ally_attack_desc') },
    ].filter(Boolean);
    const { is_hitlist, is_rival } = this.origin;
    const can_boost = canChooseStamina() && !is_hitlist && !is_rival;
    const tools = this.markup('fight_tools_template', 'fight_response', { allies, can_boost });
    this.$('#fight_response_tools').html(this.isGuided() ? '' : tools);
  }

  private drawButtons(): void {
    const { nextButton, stamina, outcome, answer } = this;
    const only = player().isInFtue() ? 'bb_advance_ftue' : flagIn(answer.intro_active) && 'bb_fight_continue';
    const vars = {
      only,
      has_random: this.canFightRandom(),
      random: outcome.offersRandom,
      [nextButton]: true,
      // Only one button is highlighted.
      second: outcome.offersRandom || outcome.isKnockedOut,
      stamina,
      target_id: answer.target?.u_id,
    };
    const buttons = this.markup('fight_buttons_container_template', 'fight_response', vars);
    this.$('#battle_response_buttons').html(buttons);
  }

  private canFightRandom(): boolean {
    const { is_hitlist, is_rival } = this.origin;
    return !is_hitlist && !is_rival && this.answer.atk_type !== 'attack_dead';
  }

  /** Whether the tutorial or the introduction is running. They only show a single button. */
  private isGuided(): boolean {
    return player().isInFtue() || (flagIn(this.answer.intro_active) ?? false);
  }
}
