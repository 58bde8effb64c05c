import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { header, screen } from '../../application/navigation/screens';
import { type OutcomeColor, showOutcome, showToast } from '../../shell';
import { flagIn, listOf, type Numeric } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import type { BossActionAnswer, BossActionResponse, RaidHeader } from '../answers';
import type { BossModel } from '../boss-model';
import { tabOf } from '../list/tabs';
import { type AttackKind, hasClock } from '../record';
import { canPowerAttack, energyRange, staminaRange } from './amounts';
import { battleInfoVars, drawRaidHeader, showHealth } from './battle-info';
import { drawButtons, drawTools } from './buttons';
import { attackChoice, healAndAttackChoice, healChoice, otherLayout } from './choosers/choices';
import { showHit } from './hit';
import { actionVars, placeText, victoryVars } from './results';
import { hasOneButton, type Stage, stageAfter, stageOf } from './stage';

const chooser = screen('boss_chooser_view', 'BossChooserView');
const layouts = screen('boss_layout_view', 'BossLayoutView');

/** Milliseconds until a result closes by itself if animations are off. */
const STILL_RESULT_MS = 2000;

/** Draws a battle: the boss, the buttons for the current stage, and the panel with results. */
@view<BossScene>({
  events: {
    'click .bb_boss_swap': 'renderAttackChooser',
    'click #bb_boss_choose_heal': 'renderHealMenu',
    'click #bb_boss_attack_heal_combo_menu': 'renderAttackHealComboMenu',
    'click #bb_boss_raid_switch_layout': 'renderAttackLayoutChooser',
    'click #boss_response_results': 'closeOverlay',
  },
})
export class BossScene extends ZEPView<BossModel> {
  attack_type: AttackKind = 'normal';
  /** Stamina for the next attack, and energy for the next heal. */
  stamina = 1;
  energy = 20;
  protected stage: Stage = 'fight';
  /** Raid shop, bounties and guild coins of the player. Answers that lack them leave them unchanged. */
  private extras: RaidHeader = {};
  private isAttackDisabled = false;
  /** Identifies the result in the panel, so that a timer doesn't close a newer one. */
  private result = {};

  protected draw(): void {
    const { model } = this;
    const record = model.attributes;
    // Choosers of the previous battle may still be open.
    this.closeChoosers();
    if (!canPowerAttack()) this.attack_type = 'normal';
    this.stamina = staminaRange(record, this.attack_type).value;
    this.energy = energyRange(record).value;

    // The back button leads to this type of bosses, even if the player came from a link or the home screen.
    this.framework.writeString('last_boss_type', tabOf(record));
    header().setTitle(this.getText('header.bosses'));
    $('#game_content').html(this.markup('boss_battle_details_template', 'boss', battleInfoVars(record)));
    this.setElement($('#boss_battle_details'));
    drawRaidHeader(this, record, this.extras);
    this.enterStage(stageOf(model));
    model.initializeTimer();
  }

  /** Opens the attack chooser, or the result of a battle that is over. */
  protected openFirstDialog(): void {
    if (this.stage === 'fight' && !hasOneButton(this.model.attributes)) this.renderAttackChooser();
    else this.showFinalResult();
  }

  closeChoosers(): void {
    for (const open of [chooser(), layouts()]) open.close();
  }

  // --- amounts

  renderAttackChooser(): void {
    if (this.el.isConnected) chooser().render(attackChoice(this));
  }

  renderHealMenu(): void {
    chooser().render(healChoice(this));
  }

  renderAttackHealComboMenu(): void {
    const combo = this.model.get('attack_heal_combo');
    if (combo) chooser().render(healAndAttackChoice(this, combo));
  }

  renderAttackLayoutChooser(): void {
    layouts().render(otherLayout(this));
  }

  // --- the panel

  /** Shows a message in the panel. With `owner`, it has a button that invites them as an ally. */
  animateErrorResponse(msg: string, success: boolean, disablesAttack = false, owner?: Numeric): void {
    if (!this.el.isConnected) {
      showToast(success ? 'success' : 'failure', msg);
      return;
    }
    this.showMessage(success ? 'moss' : 'ember', { msg, owner });
    this.disableAttack(disablesAttack);
  }

  closeOverlay(): void {
    this.$('#boss_response_results').addClass('hide');
    this.disableAttack(false);
  }

  /** Leaves the attack button alone if nothing changes, because a running attack disables it too. */
  private disableAttack(isBlocked: boolean): void {
    if (isBlocked !== this.isAttackDisabled) this.$('.bb_boss_attack').toggleClass('disabled', isBlocked);
    this.isAttackDisabled = isBlocked;
  }

  private showMessage(colour: OutcomeColor, vars: { title?: string; msg: string; owner?: Numeric }): void {
    this.showPanel(colour, this.markup('boss_message_template', 'fight_response', vars));
  }

  protected showPanel(colour: OutcomeColor, markup: Markup): void {
    this.result = {};
    const panel = this.$('#boss_response_results').html(markup);
    showOutcome(panel, colour);
    this.el.style.setProperty('--panel', `${panel.outerHeight()}px`);
  }

  // --- results

  protected showAction({ num }: BossActionAnswer, response: BossActionResponse, isFirst: boolean): void {
    const { model } = this;
    const isHeal = response.heal !== undefined && response.att_heal_combo === undefined;
    const joined = isFirst && Number(num) && !flagIn(model.get('is_owner')) ? placeText(response.num) : '';
    if (!isHeal) showHit(this, response.dam);
    OrrinMobile.playSoundEffect('battle_win');
    const vars = actionVars(response, joined);
    this.showPanel(isHeal ? 'frost' : 'moss', this.markup('boss_response_results_template', 'fight_response', vars));
    this.closeResultLater();

    const stage = stageAfter(response, model);
    if (stage !== this.stage) this.enterStage(stage);
    const [found] = listOf(response.inv_out);
    if (found) OrrinMobile.renderArmableItemModal(found);
  }

  protected showVictory(msg?: string): void {
    this.enterStage('won');
    const vars = victoryVars(this.model.attributes, msg);
    this.showPanel('gold', this.markup('boss_defeated_template', 'fight_response', vars));
  }

  /** Shows the victory or defeat, if the battle is over. */
  protected showFinalResult(): void {
    if (this.stage === 'won') this.showVictory();
    else if (this.stage === 'lost') this.showLoss();
  }

  private showLoss(): void {
    const [title, expired, extend] = (['defeated', 'expired', 'may_extend'] as const).map((key) =>
      this.getText(`fight_response.${key}`),
    );
    const canExtend = this.model.get('type') !== 'raid';
    this.showMessage('ember', { title, msg: canExtend ? `${expired} ${extend}` : `${expired}` });
  }

  private closeResultLater(): void {
    if (!OrrinMobile.shouldDisableAnimations()) return;
    const { result } = this;
    setTimeout(() => this.result === result && this.closeOverlay(), STILL_RESULT_MS);
  }

  // --- drawing

  enterStage(stage: Stage): void {
    this.stage = stage;
    // The battle is over, so there is nothing left to choose.
    if (stage !== 'fight') this.closeChoosers();
    const isDead = stage === 'collect' || stage === 'won';
    this.$el.toggleClass('dead', isDead);
    const { timer, ts } = this.model.attributes;
    // For a dead boss, `ts` is not the time until it returns.
    this.$('#boss_timer_text, .boss-clock').toggleClass('hide', !hasClock({ timer, ts: isDead ? '' : ts }));
    this.$('#boss_timer_text').text(this.getText(isDead ? 'boss.recharging_next_atk' : 'boss.time_remaining'));
    this.drawButtonRows();
  }

  /** Draws both rows of buttons with the amounts chosen last. */
  drawButtonRows(): void {
    drawTools(this, this.stage);
    drawButtons(this, this.stage);
    this.isAttackDisabled = false;
  }

  protected updateNumbers(response?: RaidHeader | null): void {
    showHealth(this, this.model.attributes);
    this.addExtras(response ?? {});
    drawRaidHeader(this, this.model.attributes, this.extras);
  }

  /** Merges the fields of an answer into the extras. Missing fields keep their values. */
  protected addExtras({ raid_shop, raid_bounty, faction_raids }: RaidHeader): void {
    const { extras } = this;
    this.extras = {
      raid_shop: raid_shop ?? extras.raid_shop,
      raid_bounty: raid_bounty ?? extras.raid_bounty,
      faction_raids: faction_raids ? { ...extras.faction_raids, ...faction_raids } : extras.faction_raids,
    };
  }
}
