import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import { chat, inlineCard } from '../../application/navigation/screens';
import type { BattleAchievement } from '../../cards/progress/answers';
import { type OutcomeColor, safeMarkup, shareLink, showPlayer } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { FightAnswer, HelpResponse } from '../answers';

/** What else a player can do after a fight. */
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
  /** Those of the last fight that had any. */
  protected achievements: BattleAchievement[] = [];

  /** Shows in the panel what came of it. */
  protected abstract say(mood: OutcomeColor, note: object): void;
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

  /** Once for each opponent, unless nobody has heard it. */
  async askForHelp({ currentTarget }: ViewEvent): Promise<void> {
    this.closeOverlay();
    OrrinMobile.logAnalyticsEvent('request_help', { type: 'battle' });
    const button = $(currentTarget).addClass('hide');
    let isHeard = false;
    const tell = (response?: HelpResponse) => {
      isHeard = true;
      this.tell(response, response?.txn === true);
    };
    await this.ask('do_ask_for_battle_help/', ({ response }) => tell(response), {
      suppress_load_fn: true,
      data: { target_id: this.answer.target?.u_id },
      place: 'help',
      refused: (msg) => tell({ msg }),
    });
    button.toggleClass('hide', isHeard);
  }

  askMobBoost(): void {
    this.ask('do_contract_request_help/', ({ response }) => this.tell(response), {
      refused: (msg) => this.tell({ msg }),
    });
  }

  /** The tap goes on to the panel, which closes. */
  shareLink(): void {
    shareLink('battle', `battle/help_attack/${player().get('user_id')}/${this.answer.target?.u_id}`);
  }

  private tell(
    { txn, msg = this.getText('panel.refused'), target_name, footer }: HelpResponse = {},
    can_share = false,
  ) {
    const isSent = txn === true;
    const icon = isSent ? 'sent' : 'send-fail';
    this.say(isSent ? 'moss' : 'ember', { icon, msg_html: safeMarkup(msg), target_name, footer, can_share });
  }
}
