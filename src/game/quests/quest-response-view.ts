import $ from 'jquery';
import type { TemplateId } from '../../framework/names';
import { OrrinMobile, Router } from '../application';
import { load } from '../application/router-requests';
import { footer, header, inlineCard } from '../application/router-screens';
import type { QuestModel } from '../models';
import { view, ZEPView } from '../plugins/zep-view';
import type { HelpRequestAnswer, Quest, QuestAnswer, QuestOutcome, QuestRefusal } from './answers';
import { describeQuest } from './describe-quest';

const MOST_STARS = 3;
const NEEDS_ITEMS = ['quest-buy-items', 'quest-missing-items'];
/** Panels wait below the screen. */
const HIDDEN = 'invisible translate-y-200';

/** Does a quest as soon as it opens, then as often as the player likes, and shows what it brings. */
@view<QuestResponseView>({
  events: {
    'click #bb_quest_back_to_list': 'backToList',
    'click #bb_quest_do_quest_again': 'doQuest',
    'click #bb_quest_intro_do_quest_again': 'doQuest',
    'click #quest_response_results_container': 'closeResponse',
    'click #quest_response_raid_drop_continue': 'closeRaidDropResponse',
    'click #quest_response_view_raid_progress': 'viewRaidProgress',
    'click #bb_ask_for_quest_help': 'askForHelp',
    'click #bb_share_quest_link': 'shareLink',
    'click #quest_help_response_results': 'closeOverlay',
  },
})
export class QuestResponseView extends ZEPView<QuestModel<Quest>> {
  /** The row in the list has the same record, and follows it. */
  override render(quest: QuestModel<Quest>): void {
    const { framework } = this;
    this.model = quest;
    framework.deleteItem('arm_modal_quest');
    const vars = { ...describeQuest(this, quest.attributes), center: this.getImage('center') };
    $('#game_content').html(this.markup('quest_response_template', 'quest_response', vars));
    this.setElement($('#quest_response_container'));
    this.drawMastery();
    footer().setHidden();

    const user = framework.fetchObject('user') || undefined;
    const isInTutorial = user?.isInFtue();
    if (isInTutorial) $('.ftue-black-overlay').remove();
    this.drawButtons(isInTutorial ? 'quest_response_button_intro_template' : 'quest_response_button_regular_template');
    this.doQuest();
  }

  doQuest(): void {
    this.closeResponse();
    this.closeOverlay();
    const { id, en } = this.model.attributes;
    if (header().countOf('en') < Number(en)) this.refuse({ txn: false, act: { icon: 'en' } });
    else load(`do_quest/${id}`, (answer) => this.updateResponse(answer), { ignore_lock: false });
  }

  // --- what came of it

  private updateResponse({ quests = [], quest_response }: QuestAnswer): void {
    const { model } = this;
    const quest = quests.find(({ id }) => Number(id) === Number(model.attributes.id));
    if (quest) model.set(quest);
    this.$('#quest_ask_for_help_container').empty();
    if (quest_response?.txn) this.celebrate(quest_response);
    else if (quest_response) this.refuse(quest_response);
  }

  private refuse({ act = {} }: QuestRefusal): void {
    const { id: q_id, inv_in: items = [] } = this.model.attributes;
    if (!act.data && act.icon === 'en') inlineCard().render('no_energy');
    else if (act.data || NEEDS_ITEMS.includes(act.class ?? ''))
      inlineCard().render('missing_quest_items', { q_id, items });
    OrrinMobile.playSoundEffect('general_failure');
  }

  private celebrate(outcome: QuestOutcome): void {
    const { raid_drop, help_button } = outcome;
    if (raid_drop) this.drawButtons('quest_raid_drop_key_buttons');
    this.animateQuestResponse(outcome);
    OrrinMobile.playSoundEffect('quest_success');
    this.framework.notify('quest_completed', 'goals');
    if (help_button) {
      this.$('#quest_ask_for_help_container').html(this.markup('quest_ask_for_help_template', 'quest_response'));
    }
  }

  private animateQuestResponse(outcome: QuestOutcome): void {
    const { raid_drop } = outcome;
    const vars = { ...outcome, energy: this.model.get('en') };
    this.$('#quest_response_results').html(this.markup('quest_response_wrapper_template', 'quest_response', vars));
    // Whoever looks for a key sees first whether there was one.
    this.$('#bb_quest_do_quest_again').toggleClass('disabled', raid_drop !== undefined);
    this.updateQuestResults();
    this.$('#quest_response_results_container')
      .toggleClass('bg-sent-message', raid_drop === true)
      .toggleClass('animate-translate', !OrrinMobile.shouldDisableAnimations())
      .removeClass(HIDDEN);
  }

  private updateQuestResults(): void {
    this.drawMastery();
    const { ach } = this.model.attributes;
    // The list comes back by itself for a quest that is mastered.
    if (ach?.target_achieved && ach.is_complete && this.framework.isNetworkUnlocked()) {
      load('load_quest', Router.redirect, { ignore_lock: false, dont_track: true });
    }
  }

  closeResponse(): void {
    this.$('#quest_response_results_container').addClass(HIDDEN);
    this.$('#bb_quest_do_quest_again').removeClass('disabled');
  }

  // --- raid keys

  closeRaidDropResponse(): void {
    this.closeResponse();
    this.drawButtons('quest_response_button_regular_template');
  }

  viewRaidProgress(): void {
    inlineCard().render('raid_boss', { parent: this });
    this.closeRaidDropResponse();
  }

  // --- help

  askForHelp(): void {
    this.closeOverlay();
    this.closeResponse();
    this.$('#quest_ask_for_help_container').empty();
    OrrinMobile.logAnalyticsEvent('request_help', { type: 'quest' });
    const data = { quest_id: this.model.get('id') };
    const options = { ignore_lock: false, suppress_load_fn: true, data };
    load('do_ask_for_quest_help/', ({ response }) => this.askForHelpResponse(response), options);
  }

  private askForHelpResponse(response: HelpRequestAnswer['response']): void {
    const isSent = response.txn === true;
    const vars = { ...response, icon: isSent ? 'sent' : 'send-fail', can_share: isSent };
    this.$('#quest_help_response_results')
      .html(this.markup('quest_response_results_template', 'quest_response', vars))
      .toggleClass('bg-battle-response-green box-shadow-battle-response-green', isSent)
      .toggleClass('bg-battle-response-red box-shadow-battle-response-red', !isSent)
      .removeClass(HIDDEN);
  }

  /** The tap goes on to the panel, which closes. */
  shareLink(): void {
    const user = this.framework.fetchObject('user') || undefined;
    const path = `quests/help/${user?.get('user_id')}/${this.model.get('id')}`;
    const url = OrrinMobile.getGameShareUrl(path, { t_2: 'share_quest' });
    const subject = this.getText('game_share.quest_subject');
    this.framework.plugin('ZEPShare', 'share', [{ url, subject, message: this.getText('game_share.quest_message') }]);
  }

  closeOverlay(): void {
    this.$('#quest_help_response_results').addClass(HIDDEN);
  }

  // --- the way back

  backToList(): void {
    header().backButton();
  }

  /** The player has left. */
  dispose(): void {
    this.$el.remove();
  }

  /** For a card that leads elsewhere. */
  close(): void {
    this.dispose();
    OrrinMobile.revertContext('quest_response_view');
  }

  // --- drawing

  private drawButtons(template: TemplateId): void {
    this.$('#quest_response_buttons').html(this.markup(template, 'quest_response'));
  }

  /** The stars and the bar, in place, so that the bar grows. */
  private drawMastery(): void {
    const { rate, ach } = this.model.attributes;
    const { current_completes: earned = 0, star_count = MOST_STARS, target_achieved } = ach ?? {};
    const stars = Array.from({ length: Math.max(earned, star_count) }, (_, index) => ({
      earned: index < earned,
      isNew: target_achieved && index === earned - 1,
    }));
    this.$('#quest_progress').css('width', `${rate}%`);
    this.$('#quest_progress_contents').html(this.markup('quest_mastery_template', 'quest_response', { stars, rate }));
    if (!ach) return;
    this.$('#quest_response_user_char').attr('src', ach.img);
    this.$('#quest_mastery').toggleClass('mastered', ach.is_complete);
  }
}
