import { OrrinMobile, player } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import { ZEPSocial } from '../../plugins';
import { heal, loadHealOffer, showOfferRefusal, showToast } from '../../shell';
import type { Tapped } from '../../views/purchases';
import { hasMoreThanMessage, messageIn, refusalIn } from '../../views/refusals';
import { flagIn, isSameId, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { BossActionAnswer, BossCollectAnswer } from '../answers';
import type { BossModel } from '../boss-model';
import { battlePath, bossPath, isSameBattle, viewPath } from '../record';
import type { BattleRequestAnswer } from './answers';
import { BossScene } from './boss-scene';
import { EXTENSION_PRICE } from './buttons';
import { stageOf } from './stage';

type ActionPath =
  | `do_attack_boss_new/${string}`
  | `do_power_attack_boss_new/${string}`
  | `do_raid_heal/${string}`
  | `do_boss_attack_heal_combo/${string}`;

/** Options for actions that must not be sent later. They show no loading panel, only a disabled button. */
const SEND_NOW = { can_queue: false, suppress_load_fn: true };

/** Returns whether a request was accepted. Some answers have `txn` at the top, others in `response`. */
const isAccepted = ({ txn, response }: BattleRequestAnswer) => flagIn(txn ?? response?.txn);

/**
 * The player's actions in a battle. When an answer arrives, the player may have opened another battle. The answer then
 * updates the record of its own battle, but isn't drawn.
 */
@view<BossActions>({
  events: {
    'click .bb_boss_attack': 'attack',
    'click .bb_boss_heal': 'healParty',
    'click .bb_boss_attack_heal_combo': 'healAndAttack',
    'click #bb_boss_help': 'bossAskForHelp',
    'click #bb_boss_rewards': 'collectRewards',
    'click #bb_share_rewards': 'shareRewards',
    'click #bb_extend_boss_battle': 'extendBattle',
    'click #fight_panel_heal': 'heal',
    'click #fight_panel_power_heal': 'powerHeal',
    'click #fight_settings_button': 'openFightSettings',
    'click .bb_invite_ally': 'inviteAlly',
  },
})
export class BossActions extends BossScene {
  /** Invite code with which the player has joined the raid. */
  protected raid_invite: string | false = false;
  /** True until the first attack is answered. Only its result says "You are the 5th norrik to join". */
  private first_attack = true;

  /** Loads the battle's state again, after a lost answer or when its time is up. */
  refreshBattle(): void {
    const { model } = this;
    this.refreshFrom(viewPath(model.attributes), ({ boss, response }) => {
      if (!boss) return;
      model.update(boss);
      this.updateNumbers(response);
      const stage = stageOf(model);
      if (stage === this.stage) return;
      // The panel may still say that the time is up.
      if (stage === 'fight') this.closeOverlay();
      this.enterStage(stage);
      this.showFinalResult();
    });
  }

  // --- fighting

  attack(tap: ViewEvent): void {
    const path = this.attack_type === 'power' ? 'do_power_attack_boss_new' : 'do_attack_boss_new';
    this.sendAction(tap, 'attack', `${path}/${battlePath(this.model.attributes)}/${this.stamina}`);
  }

  healParty(tap: ViewEvent): void {
    this.sendAction(tap, 'heal', `do_raid_heal/${battlePath(this.model.attributes)}/${this.energy}`);
  }

  healAndAttack(tap: ViewEvent): void {
    const last = this.model.get('attack_heal_combo')?.last_amounts;
    if (!last) return;
    this.sendAction(tap, 'attack', `do_boss_attack_heal_combo/${battlePath(this.model.attributes)}/${last.stamina}`);
  }

  private async sendAction(tap: Tapped, action: string, path: ActionPath): Promise<void> {
    const { model, framework } = this;
    const isPresent = this.trackPresence();
    OrrinMobile.logAnalyticsEvent('boss', { action });
    const answer = await this.buy(tap, path, { ...SEND_NOW, data: { invite: this.raid_invite } });
    if (answer === null) this.refreshIfShown(model);
    if (!answer) return;
    const { boss, response } = answer;
    if (boss) model.update(boss);
    const isFirst = this.first_attack;
    this.first_attack = false;
    framework.notify('boss_attacked', 'goals');
    if (!isPresent()) {
      this.refreshIfShown(model);
      return;
    }
    this.updateNumbers(response);
    if (response?.txn && !refusalIn(answer)) this.showAction(answer, response, isFirst);
    // The server has acted, but its answer doesn't tell the result.
    else if (answer.user && !boss && !response && !messageIn(answer)) this.refreshBattle();
    else this.showReason(answer);
  }

  /** Shows why an action was refused, and what the player can do. */
  private showReason({ boss, response }: BossActionAnswer): void {
    const { model } = this;
    const msg = response?.msg || this.getText('panel.refused');
    const isOwn = isSameId(boss?.u_id, player().get('user_id'));
    const stage = stageOf(model);
    if (boss && stage !== 'fight') this.enterStage(stage);
    switch (response?.code) {
      case 'stamina':
        this.offerStamina(Number(player().get('st')) < this.stamina);
        break;
      case 'energy_raid':
        inlineCard().render('no_energy_raid');
        break;
      case 'heal':
        loadHealOffer(this, (offer) => this.showPanel('ember', offer));
        break;
      case 'not_an_ally':
        this.animateErrorResponse(msg, false, true, isOwn ? undefined : boss?.u_id);
        break;
      default:
        // Shown as a success if another player has killed the boss.
        this.animateErrorResponse(msg, stage === 'collect');
    }
  }

  /** Offers a refill. For power attacks, the card can also lead back to the choice of attacks. */
  private offerStamina(isShort: boolean): void {
    const { framework, model } = this;
    if (this.attack_type !== 'power' || flagIn(model.get('attack_heal_combo_layout')) !== false || !isShort) {
      inlineCard().render('no_stamina');
      return;
    }
    // An unused listener of an earlier card would open a second chooser.
    framework.stopListenFor('swap_attack_type');
    const choose = framework.newCallback({ fn: this.renderAttackChooser, scope: this, args: [] });
    framework.listenFor('swap_attack_type', choose);
    inlineCard().render('power_attack_stamina');
  }

  async extendBattle(tap: ViewEvent): Promise<void> {
    const { model } = this;
    const isPresent = this.trackPresence();
    const answer = await this.transact(tap, `do_extend_boss_new/${battlePath(model.attributes)}`, {
      ...SEND_NOW,
      refused: (msg) => showOfferRefusal(EXTENSION_PRICE, msg),
      refresh: () => this.refreshBattle(),
    });
    if (!answer) return;
    if (answer.boss) model.update(answer.boss);
    if (!isPresent()) this.refreshIfShown(model);
    else if (stageOf(model) === 'fight') this.render();
    if (answer.resp) showToast('success', answer.resp);
  }

  // --- rewards

  async collectRewards(tap: ViewEvent): Promise<void> {
    const { model } = this;
    const { raid_object } = model.attributes;
    const isPresent = this.trackPresence();
    OrrinMobile.logAnalyticsEvent('boss', { action: 'collect_rewards' });
    const path = raid_object
      ? (`do_collect_raid/${battlePath(model.attributes)}/${raid_object._id}` as const)
      : (`do_collect_boss_new/${bossPath(model.attributes)}` as const);
    const answer: BossCollectAnswer | null | undefined = await this.buy(tap, path, SEND_NOW);
    if (answer === null) this.refreshIfShown(model);
    if (!answer) return;
    const { boss, response } = answer;
    if (boss) model.update(boss);
    if (refusalIn(answer) || !hasMoreThanMessage(response ?? answer)) {
      if (!isPresent()) return;
      if (boss) this.enterStage(stageOf(model));
      this.animateErrorResponse(response?.msg || this.getText('panel.refused'), false);
      return;
    }
    const contrib = model.get('contrib');
    const { cash = contrib?.cash, xp = contrib?.xp, inv_out, msg } = response ?? {};
    model.set('contrib', { ...contrib, cash, xp, inv: inv_out ? listOf(inv_out) : contrib?.inv });
    if (isPresent()) this.showVictory(msg);
    else this.refreshIfShown(model);
  }

  /** Refreshes the battle on the screen if the player has reopened it while the request was running. */
  private refreshIfShown({ attributes }: BossModel): void {
    if (isSameBattle(attributes, this.model.attributes)) this.refreshBattle();
  }

  /** Tells the player's allies about the reward. This can be done once for each battle. */
  async shareRewards(tap: ViewEvent): Promise<void> {
    OrrinMobile.logAnalyticsEvent('boss', { action: 'share_rewards' });
    const { model } = this;
    if (!(await this.notifyAllies(tap, `do_boss_request_collect/${model.get('id')}`))) return;
    model.set('has_shared', true);
    if (model === this.model) this.drawButtonRows();
  }

  // --- calling for help

  bossAskForHelp(tap: ViewEvent): void {
    const { model, framework } = this;
    const { id, type, is_owner, help } = model.attributes;
    if (type === 'raid') {
      const modal = framework.getPersistentView('full_modal', 'FullModalView');
      if (modal) modal.render('raid_help', { title: this.getText('fight_response.raid_help') });
      OrrinMobile.logAnalyticsEvent('request_help', { type: 'raid' });
      return;
    }
    if (!flagIn(is_owner)) {
      this.animateErrorResponse(this.getText('fight_response.not_owner_help'), false);
      return;
    }
    OrrinMobile.logAnalyticsEvent('boss', { action: 'request_help' });
    if (framework.getNetwork() === 'fb' && help && ![help.titl, help.cap, help.img, help.desc].includes(null)) {
      ZEPSocial.qPostFBRequest({ method: 'share', href: help.url }).catch(() => {});
    }
    OrrinMobile.logAnalyticsEvent('request_help', { type: 'boss' });
    this.notifyAllies(tap, `do_boss_request_help/${id}/0`);
  }

  inviteAlly(tap: ViewEvent): void {
    this.transact(tap, `invite_user_new/${tap.currentTarget.dataset.uid}`, {
      ...SEND_NOW,
      expects: isAccepted,
      draw: () => showToast('success', this.getText('profile_modal.invite_success')),
      refused: () => showToast('failure', this.getText('profile_modal.invite_fail')),
      refresh: 'nothing',
    });
  }

  private async notifyAllies(
    tap: ViewEvent,
    path: `do_boss_request_${'collect' | 'help'}/${string}`,
  ): Promise<boolean> {
    const hasSent = await this.transact(tap, path, {
      ...SEND_NOW,
      expects: isAccepted,
      draw: (_, { response }) =>
        this.animateErrorResponse(response?.msg || this.getText('fight_response.allies_notified'), true),
      refused: (msg = this.getText('panel.refused')) => this.animateErrorResponse(msg, false),
      // The battle's record doesn't contain whether the player has asked, so there is nothing to load.
      refresh: 'nothing',
    });
    return hasSent === true;
  }

  // --- the player's own health

  heal(tap: ViewEvent): void {
    this.buyHealth(tap, 'heal');
  }

  powerHeal(tap: ViewEvent): void {
    this.buyHealth(tap, 'powerHeal');
  }

  openFightSettings(): void {
    inlineCard().render('fight_settings');
  }

  /** Heals the player. The offer stays open if that fails. */
  private async buyHealth(tap: ViewEvent, action: 'heal' | 'powerHeal'): Promise<void> {
    tap.stopPropagation();
    OrrinMobile.logAnalyticsEvent('boss', { action });
    if (await heal(this, tap, action === 'powerHeal' ? 'power' : undefined)) this.closeOverlay();
  }
}
