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
import { drawButtons, drawTools } from './buttons';
import { attacks, heals, healsAndAttacks, otherLayout } from './choosers/choices';
import { drawRaidHeader, groundVars, showHealth } from './ground';
import { showHit } from './hit';
import { actionVars, placeText, victoryVars } from './results';
import { hasOneButton, type Stage, stageAfter, stageOf } from './stage';

const chooser = screen('boss_chooser_view', 'BossChooserView');
const layouts = screen('boss_layout_view', 'BossLayoutView');

/** Milliseconds until a result goes by itself, where nothing moves. */
const STILL = 2000;

/** How a battle looks: the boss, the buttons for what can be done now, and the panel that tells what came of it. */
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
  /** What the next attack takes, and the next heal of a party. */
  stamina = 1;
  energy = 20;
  protected stage: Stage = 'fight';
  /** Raid shop, bounties and guild coins of the player. Answers that lack them leave them unchanged. */
  private extras: RaidHeader = {};
  private isBlocked = false;
  /** What the panel shows now: it may be the next result already. */
  private result = {};

  protected draw(): void {
    const { model } = this;
    const record = model.attributes;
    // Those of the last battle, if this one comes in its place.
    this.closeChoosers();
    if (!canPowerAttack()) this.attack_type = 'normal';
    this.stamina = staminaRange(record, this.attack_type).value;
    this.energy = energyRange(record).value;

    // Who came by a link, or from the home screen, goes back to its like, too.
    this.framework.writeString('last_boss_type', tabOf(record));
    header().setTitle(this.getText('header.bosses'));
    $('#game_content').html(this.markup('boss_battle_details_template', 'boss', groundVars(record)));
    this.setElement($('#boss_battle_details'));
    drawRaidHeader(this, record, this.extras);
    this.enterStage(stageOf(model));
    model.initializeTimer();
  }

  /** What the player sees first. */
  protected greet(): void {
    if (this.stage === 'fight' && !hasOneButton(this.model.attributes)) this.renderAttackChooser();
    else this.showEnd();
  }

  closeChoosers(): void {
    for (const open of [chooser(), layouts()]) open.close();
  }

  // --- amounts

  renderAttackChooser(): void {
    if (this.el.isConnected) chooser().render(attacks(this));
  }

  renderHealMenu(): void {
    chooser().render(heals(this));
  }

  renderAttackHealComboMenu(): void {
    const combo = this.model.get('attack_heal_combo');
    if (combo) chooser().render(healsAndAttacks(this, combo));
  }

  renderAttackLayoutChooser(): void {
    layouts().render(otherLayout(this));
  }

  // --- the panel

  /** Also says what came of something beside the battle. `owner` can be invited to become an ally. */
  animateErrorResponse(msg: string, success: boolean, disables = false, owner?: Numeric): void {
    if (!this.el.isConnected) {
      showToast(success ? 'success' : 'failure', msg);
      return;
    }
    this.say(success ? 'moss' : 'ember', { msg, owner });
    this.block(disables);
  }

  closeOverlay(): void {
    this.$('#boss_response_results').addClass('hide');
    this.block(false);
  }

  /** Only takes back what it has done: the button may be grey since an attack is under way. */
  private block(isBlocked: boolean): void {
    if (isBlocked !== this.isBlocked) this.$('.bb_boss_attack').toggleClass('disabled', isBlocked);
    this.isBlocked = isBlocked;
  }

  private say(mood: OutcomeColor, vars: { title?: string; msg: string; owner?: Numeric }): void {
    this.show(mood, this.markup('boss_message_template', 'fight_response', vars));
  }

  protected show(mood: OutcomeColor, markup: Markup): void {
    this.result = {};
    const panel = this.$('#boss_response_results').html(markup);
    showOutcome(panel, mood);
    this.el.style.setProperty('--panel', `${panel.outerHeight()}px`);
  }

  // --- what came of it

  protected showAction({ num }: BossActionAnswer, response: BossActionResponse, isFirst: boolean): void {
    const { model } = this;
    const isHeal = response.heal !== undefined && response.att_heal_combo === undefined;
    const joined = isFirst && Number(num) && !flagIn(model.get('is_owner')) ? placeText(response.num) : '';
    if (!isHeal) showHit(this, response.dam);
    OrrinMobile.playSoundEffect('battle_win');
    const vars = actionVars(response, joined);
    this.show(isHeal ? 'frost' : 'moss', this.markup('boss_response_results_template', 'fight_response', vars));
    this.hideWhereStill();

    const stage = stageAfter(response, model);
    if (stage !== this.stage) this.enterStage(stage);
    const [found] = listOf(response.inv_out);
    if (found) OrrinMobile.renderArmableItemModal(found);
  }

  protected showVictory(msg?: string): void {
    this.enterStage('won');
    const vars = victoryVars(this.model.attributes, msg);
    this.show('gold', this.markup('boss_defeated_template', 'fight_response', vars));
  }

  /** If there is one. */
  protected showEnd(): void {
    if (this.stage === 'won') this.showVictory();
    else if (this.stage === 'lost') this.showLoss();
  }

  private showLoss(): void {
    const [title, expired, extend] = (['defeated', 'expired', 'may_extend'] as const).map((key) =>
      this.getText(`fight_response.${key}`),
    );
    const canExtend = this.model.get('type') !== 'raid';
    this.say('ember', { title, msg: canExtend ? `${expired} ${extend}` : `${expired}` });
  }

  private hideWhereStill(): void {
    if (!OrrinMobile.shouldDisableAnimations()) return;
    const { result } = this;
    setTimeout(() => this.result === result && this.closeOverlay(), STILL);
  }

  // --- drawing

  enterStage(stage: Stage): void {
    this.stage = stage;
    // There is nothing to choose for any more.
    if (stage !== 'fight') this.closeChoosers();
    const isDead = stage === 'collect' || stage === 'won';
    this.$el.toggleClass('dead', isDead);
    const { timer, ts } = this.model.attributes;
    // `ts` isn't the time until a dead boss comes back.
    this.$('#boss_timer_text, .boss-clock').toggleClass('hide', !hasClock({ timer, ts: isDead ? '' : ts }));
    this.$('#boss_timer_text').text(this.getText(isDead ? 'boss.recharging_next_atk' : 'boss.time_remaining'));
    this.drawBars();
  }

  /** With the amounts that are chosen by now. */
  drawBars(): void {
    drawTools(this, this.stage);
    drawButtons(this, this.stage);
    this.isBlocked = false;
  }

  protected showNumbers(response?: RaidHeader | null): void {
    showHealth(this, this.model.attributes);
    this.addExtras(response ?? {});
    drawRaidHeader(this, this.model.attributes, this.extras);
  }

  /** An answer that lacks some leaves them as they are. */
  protected addExtras({ raid_shop, raid_bounty, faction_raids }: RaidHeader): void {
    const { extras } = this;
    this.extras = {
      raid_shop: raid_shop ?? extras.raid_shop,
      raid_bounty: raid_bounty ?? extras.raid_bounty,
      faction_raids: faction_raids ? { ...extras.faction_raids, ...faction_raids } : extras.faction_raids,
    };
  }
}
