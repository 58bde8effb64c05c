import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { enterContext, OrrinMobile, player } from '../../application';
import { DETOUR_CONTEXTS } from '../../application/navigation/context-options';
import { fights, header, inlineCard } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { heal, loadHealOffer, medicMarkup, type OutcomeColor, safeMarkup, showOutcome, showRefusal } from '../../shell';
import type { RequestResult } from '../../views/refusals';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { FightAnswer, FightResponse } from '../answers';
import {
  type Attack,
  attackForBounty,
  attackOn,
  attackOnUndead,
  type FightOrigin,
  fight,
  fightAnyone,
} from '../attack';
import { canChooseStamina, chooseStamina, staminaOf } from '../stamina';
import { breakdown, strength } from './breakdown';
import { fightersIn, setHealth, showWinner, updateFighters } from './duel';
import { FightTools } from './fight-tools';
import { type Outcome, outcomeOf } from './outcome';
import { drop, gains, refusalNote } from './spoils';

const REFUSALS: Outcome['kind'][] = ['late', 'blocked', 'refused'];

/** Who won, what it brought and what it cost, and the next attack. */
@view<BattleResponseView>({
  events: {
    'click #bb_fight_back_to_list': 'backToList',
    'click #bb_fight_attack_again': 'attack',
    'click #bb_random_fight': 'randomFight',
    'click #bb_fight_buy_stamina': 'buyStamina',
    'click #bb_fight_continue': 'goOn',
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
  /** What the next attack takes. */
  private stamina = 1;
  private allies: FightResponse['elite_mob'];
  private next: 'ready' | 'tired' | 'off' = 'ready';

  postInit(): void {
    this.framework.subscribe(this, 'app');
    this.framework.subscribe(this, 'app_user');
    this.listenTo(player(), 'change:hp', () => this.noticeHealth());
  }

  handleEvent(...[event]: EventOn<'app' | 'app_user'>): void {
    if (!this.el.isConnected) return;
    if (event === 'health_purchased' || event === 'health_earned') this.recover();
    else if (event === 'stamina_purchased' || event === 'stamina_earned') this.allowAttack();
    // Not one that closes because this screen takes the place of the last.
    else if (event === 'inline_card_dismissed' && OrrinMobile.isCurrentContext('battle_response_view')) {
      this.suggestNext();
    }
  }

  /** Only an attack again keeps what is on the screen: all others may be about somebody else. */
  override render(origin: FightOrigin, answer: FightAnswer): void {
    const isSame = origin.attack_again && this.el.isConnected;
    // There is nobody to show in a refusal that doesn't say against whom.
    const isBare = () => !isSame && !answer.target && REFUSALS.includes(outcomeOf(answer, origin).kind);
    if (!answer.response || isBare()) {
      showRefusal(answer.response?.msg || (answer as RequestResult).msg);
      return;
    }
    // The response may leave out the fighters, or send only those fields of the player's record that have changed.
    const { atk_type, hl_code, ...known }: FightAnswer = isSame ? this.answer : {};
    const [target, user, items] = [
      answer.target ?? known.target,
      { ...known.user, ...answer.user },
      answer.items ?? known.items,
    ];
    this.answer = { atk_type, hl_code, ...answer, target, user, items };
    this.origin = origin;
    this.outcome = outcomeOf(this.answer, origin);
    // Nobody can be attacked again whom no answer has named.
    if (!target?.u_id) this.outcome.over = true;
    this.stamina = staminaOf(origin.stamina_boost);
    // A refusal doesn't say who else could fight along.
    if (!isSame || answer.response.elite_mob) this.allies = answer.response.elite_mob;
    if (answer.achievements) this.achievements = Object.values(answer.achievements);
    if (!isSame) this.drawScreen();
    this.drawState();
    enterContext(this, 'fullscreen', 'battle_response_view', { revertable_targets: [...DETOUR_CONTEXTS, 'chat_view'] });
    this.showOutcome();
  }

  renderFtueFight(answer: FightAnswer): void {
    this.render({}, answer);
  }

  // --- the next attack

  /** On the same opponent. */
  attack(): void {
    this.closeOverlay();
    const origin = { ...this.origin, stamina_boost: this.stamina, attack_again: true };
    fight(this, this.$('#bb_fight_attack_again'), this.nextAttack(), origin);
  }

  randomFight(): void {
    fightAnyone(this, this.$('#bb_random_fight'), this.stamina, () => fights().showFight());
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

  /** To the list that the fight began on. */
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

  /** The introduction ends with it. From here on it is a fight like any other. */
  goOn(): void {
    this.answer.intro_active = false;
    this.closeOverlay();
    this.drawTools();
    this.drawButtons();
  }

  closeOverlay(): void {
    this.$('#fight_response_results_wrapper').addClass('hide');
    if (this.next !== 'ready') this.allowAttack();
  }

  /** The tap doesn't put the panel away. */
  toggleFightResults(tap: ViewEvent): void {
    tap.stopPropagation();
    const isOpen = !this.$('#expanded_fight_results').toggleClass('hide').hasClass('hide');
    this.$('#bb_expand_fight_results > i').attr('class', isOpen ? 'icon-arrow-down' : 'icon-arrow-up');
    this.$('.battle-drop, #fight_panel_heal, #fight_settings_button').toggleClass('hide', isOpen);
    const type = isOpen ? 'show' : 'hide';
    OrrinMobile.logAnalyticsEvent('battle', { action: 'show_detailed_results', type });
  }

  protected say(mood: OutcomeColor, note: object): void {
    this.show(mood, this.markup('battle_response_msg_template', 'fight_response', note));
  }

  private show(mood: OutcomeColor, markup: Markup): void {
    this.$('#fight_response_results').html(markup);
    showOutcome(this.$('#fight_response_results_wrapper'), mood);
  }

  /** The offer stays where the player can't pay for it. */
  private async buyHealth(tap: ViewEvent, kind?: 'power'): Promise<void> {
    tap.stopPropagation();
    OrrinMobile.logAnalyticsEvent('battle', { action: kind ? 'powerHeal' : 'heal' });
    if (await heal(this, tap, kind)) this.closeOverlay();
  }

  // --- what came of it

  private showOutcome(): void {
    const { framework, outcome } = this;
    const { kind, won } = outcome;
    const sound = won === undefined ? 'general_failure' : won ? 'battle_win' : 'battle_loss';
    if (kind === 'fight') {
      this.showFight();
      framework.notify('battle_completed', 'goals');
    } else if (kind === 'tired') {
      inlineCard().render('no_stamina');
    } else {
      const { response = {} } = this.answer;
      const msg_html = response.msg ? refusalNote(response) : safeMarkup(ZEPLanguage.fetch('panel.refused'));
      if (kind === 'blocked') showWinner(this, false, false);
      this.say(kind === 'blocked' ? 'frost' : 'ember', { msg_html });
      if (kind === 'weak') loadHealOffer(this, (offer) => this.show('ember', offer));
    }
    OrrinMobile.playSoundEffect(sound);
  }

  private showFight(): void {
    const { answer, outcome } = this;
    const { response = {} } = answer;
    const { won, fell } = outcome;
    const details = !player().isInFtue() && response.details;
    const vars = {
      won: String(won),
      gains: gains(answer, outcome),
      moving: !OrrinMobile.shouldDisableAnimations(),
      drop: drop(answer),
      strength: details && strength(details),
      rows: breakdown(answer),
      medic_html: medicMarkup(response.personal_medic),
      heal: fell && { cost: response.formatted_cost, settings: !flagIn(response.medic_enabled) },
    };
    showWinner(this, Boolean(won));
    this.show(won ? 'moss' : 'ember', this.markup('fight_response_results_template', 'fight_response', vars));
  }

  // --- what happens elsewhere

  /** Who is well is offered no healing, also if the answer to it got lost. */
  private noticeHealth(): void {
    if (!this.el.isConnected || !(this.outcome.fell || this.outcome.kind === 'weak')) return;
    const { hp = 0, hp_max = 1 } = player().attributes;
    if (hp < hp_max) return;
    this.recover();
    this.closeOverlay();
  }

  /** The player has been healed. */
  private recover(): void {
    const { hp = 0, hp_max = 1 } = player().attributes;
    this.outcome.fell = false;
    setHealth(this, 'user', Math.round((100 * hp) / hp_max));
    this.allowAttack();
  }

  /** Beginners who are stronger than their opponent are shown to somebody else. */
  private suggestNext(): void {
    const { framework, answer, outcome } = this;
    const level = Number(player().get('lvl'));
    const isBeginner = level <= framework.config('ftue_free_refill_lvl');
    if (!this.hasRandom() || !isBeginner || level <= Number(answer.target?.lvl)) {
      this.allowAttack();
      return;
    }
    outcome.random = true;
    this.next = 'off';
    this.drawButtons();
  }

  private allowAttack(): void {
    // What stood in the way is settled.
    if (this.outcome.kind !== 'fight') this.$('#pvp_result_message').empty();
    this.next = this.outcome.over ? 'off' : 'ready';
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

  /** What each attack changes. */
  private drawState(): void {
    const { answer, outcome } = this;
    // A refusal reads in the panel.
    this.$('#pvp_result_message').text((!REFUSALS.includes(outcome.kind) && answer.response?.msg) || '');
    updateFighters(this, answer, this.isGuided());
    this.drawTools();
    const isOff = outcome.over || outcome.kind === 'weak';
    this.next = outcome.kind === 'tired' ? 'tired' : isOff ? 'off' : 'ready';
    this.drawButtons();
  }

  private drawTools(): void {
    const { defense, attack } = this.allies ?? {};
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
    const { next, stamina, outcome, answer } = this;
    const only = player().isInFtue() ? 'bb_advance_ftue' : flagIn(answer.intro_active) && 'bb_fight_continue';
    const vars = {
      only,
      has_random: this.hasRandom(),
      random: outcome.random,
      [next]: true,
      // One main button is enough.
      second: outcome.random || outcome.fell,
      stamina,
      target_id: answer.target?.u_id,
    };
    const buttons = this.markup('fight_buttons_container_template', 'fight_response', vars);
    this.$('#battle_response_buttons').html(buttons);
  }

  private hasRandom(): boolean {
    const { is_hitlist, is_rival } = this.origin;
    return !is_hitlist && !is_rival && this.answer.atk_type !== 'attack_dead';
  }

  /** By the tutorial or the introduction, which leave one thing to tap. */
  private isGuided(): boolean {
    return player().isInFtue() || (flagIn(this.answer.intro_active) ?? false);
  }
}
