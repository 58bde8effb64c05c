import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import { chat, inlineCard } from '../../application/navigation/screens';
import type { BattleAchievement } from '../../cards/progress/answers';
import { type OutcomeColor, safeMarkup, shareLink, showPlayer } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { FightAnswer, HelpResponse } from '../answers';

/** Base of the result screen, with everything except the fight itself: help, achievements, messages and arming. */
@view<FightTools>({
  events: {
    'click .view-profile-action': 'viewProfile',
    'click .hired_tip': 'popHiredTip',
    'click #bb_pvp_arming': 'goToArming',
    'click #bb_pvp_elite_call': 'askMobBoost',
    'click #bb_open_achievements_modal': 'openAchievements',
    'click #bb_open_chat_modal': 'spawnMessageView',
    'click #bb_ask_for_fight_help': 'askForHelp',
    'click #bb_share_battle_link': 'shareLink',
    'click #fight_settings_button': 'fightSettings',
  },
})
export abstract class FightTools extends ZEPView {
  protected answer: FightAnswer = {};
  /** Achievements from the latest fight in which at least one advanced. */
  protected achievements: BattleAchievement[] = [];

  /** Shows a note in the result panel. */
  protected abstract showNote(mood: OutcomeColor, note: object): void;
  abstract closeOverlay(): void;

  viewProfile(): void {
    const { target } = this.answer;
    if (target) showPlayer(target.u_id);
  }

  popHiredTip(): void {
    inlineCard().render('hired_tip_modal');
  }

  goToArming(): void {
    inlineCard().spawnArmingModal();
  }

  openAchievements(): void {
    inlineCard().render('battle_achievements', this.achievements);
  }

  spawnMessageView(): void {
    OrrinMobile.setAnalyticsScreen('profile_compose_public_message');
    const { target } = this.answer;
    if (target) chat().renderPublicMessageComposer(target);
  }

  fightSettings(): void {
    inlineCard().render('fight_settings');
  }

  // --- help

  /** Asks the player's allies for help, once for each opponent. If the request fails, the button comes back. */
  async askForHelp({ currentTarget }: ViewEvent): Promise<void> {
    this.closeOverlay();
    OrrinMobile.logAnalyticsEvent('request_help', { type: 'battle' });
    const button = $(currentTarget).addClass('hide');
    let isAnswered = false;
    const showAnswer = (response?: HelpResponse) => {
      isAnswered = true;
      this.showHelpResult(response, response?.txn === true);
    };
    await this.ask('do_ask_for_battle_help/', ({ response }) => showAnswer(response), {
      suppress_load_fn: true,
      data: { target_id: this.answer.target?.u_id },
      place: 'help',
      refused: (msg) => showAnswer({ msg }),
    });
    button.toggleClass('hide', isAnswered);
  }

  askMobBoost(): void {
    this.ask('do_contract_request_help/', ({ response }) => this.showHelpResult(response), {
      refused: (msg) => this.showHelpResult({ msg }),
    });
  }

  /** Shares a link that lets others help. The tap also closes the panel. */
  shareLink(): void {
    shareLink('battle', `battle/help_attack/${player().get('user_id')}/${this.answer.target?.u_id}`);
  }

  private showHelpResult(
    { txn, msg = this.getText('panel.refused'), target_name, footer }: HelpResponse = {},
    can_share = false,
  ) {
    const isSent = txn === true;
    const icon = isSent ? 'sent' : 'send-fail';
    this.showNote(isSent ? 'moss' : 'ember', { icon, msg_html: safeMarkup(msg), target_name, footer, can_share });
  }
}
