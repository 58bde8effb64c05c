/*
 * Shows a quest on a full screen, attempts it and draws the outcome. `render` builds the page and
 * starts the first attempt, and later ones come from the button. Each attempt closes the old
 * result, checks the energy, sends the request, puts the new progress into the model and only then
 * draws the success or the refusal. The model is shared with the list, so setting it there redraws
 * the row, while this screen has to call `drawQuest` itself. Since the player can leave during a
 * request, presence is tracked from before each wait.
 */
import $ from 'jquery';
import type { TemplateId } from '../../framework/names';
import { enterContext, load, OrrinMobile, player, Router } from '../application';
import { DETOUR_CONTEXTS } from '../application/navigation/context-options';
import { header, inlineCard, quests } from '../application/navigation/screens';
import type { QuestModel } from '../models';
import { ZEPLanguage } from '../plugins';
import { type Amount, gain, gainsOf, type Item, itemTile, showOutcome, showRefusal } from '../shell';
import { messageIn } from '../views/refusals';
import { flagIn, isTruthy, listOf, numberIn } from '../views/server-values';
import { handleAnswer } from '../views/transactions';
import { type ViewEvent, view } from '../views/zep-view';
import type { Ally, Quest, QuestAnswer, QuestOutcome, QuestRefusal } from './answers';
import { QuestHelp } from './quest-help';
import { questTerms } from './quest-terms';

/**
 * Used if the quest has no record of its stars or the record lacks their number.
 */
const DEFAULT_STARS = 3;
/**
 * Classes in a refusal's action that mean the player lacks items.
 */
const MISSING_ITEM_CLASSES = ['quest-buy-items', 'quest-missing-items'];

/** Result screen of a quest. It does the quest when it opens, and again at each tap of the button. */
@view<QuestResponseView>({
  events: {
    'click #bb_quest_back_to_list': 'backToList',
    'click #bb_quest_do_quest_again': 'doQuest',
    'click #bb_quest_intro_do_quest_again': 'doQuest',
    'click #quest_response_results_container': 'closeResponse',
    'click #quest_response_buttons': 'readResponse',
    'click #quest_ally_assist_name': 'thankAlly',
    'click #quest_no_ally_assist': 'findAlly',
    'click #quest_response_raid_drop_continue': 'closeRaidDropResponse',
    'click #quest_response_view_raid_progress': 'viewRaidProgress',
  },
})
export class QuestResponseView extends QuestHelp {
  /** The ally who has helped with the last attempt. */
  private ally?: Ally;

  /** Shares its model with the quest's row in the list, so that the row is updated too. */
  override render(quest: QuestModel<Quest>): void {
    const { framework } = this;
    this.model = quest;
    framework.deleteItem('arm_modal_quest');
    const vars = { ...quest.attributes, center: this.getImage('center') };
    $('#game_content').html(this.markup('quest_response_template', 'quest_response', vars));
    // Has to follow the line above, which creates this element. The event handlers and each later
    // `this.$` lookup depend on it.
    this.setElement($('#quest_response_container'));
    this.drawQuest();
    enterContext(this, 'fullscreen', 'quest_response_view', { revertable_targets: [...DETOUR_CONTEXTS] });

    const isInTutorial = player().isInFtue();
    if (isInTutorial) $('.ftue-black-overlay').remove();
    this.drawButtons(isInTutorial ? 'quest_response_button_intro_template' : 'quest_response_button_regular_template');
    // Comes last, because an attempt closes panels and toggles buttons that have to exist by then.
    this.doQuest();
  }

  async doQuest(): Promise<void> {
    this.closeResponse();
    this.closeOverlay();
    const { id, en } = this.model.attributes;
    // Compares with the energy in the header, which regenerates while the screen is open. A quest
    // for 5 is stopped here at 4 without a request, and goes through at exactly 5.
    if (header().currentValueOf('en') < numberIn(en)) {
      // This action has an icon but no data, which leads to the card about energy.
      this.showRefusalCard({ act: { icon: 'en' } });
      return;
    }
    // Not sent later when the connection is back, because the player wouldn't expect it.
    const options = { can_queue: false, req_id: 'QuestResponseView.doQuest' };
    // Has to be taken before the request, so that it notices if the player leaves while waiting.
    const isPresent = this.trackPresence();
    const button = this.$('#bb_quest_do_quest_again, #bb_quest_intro_do_quest_again');
    const answer = await this.buy(button, `do_quest/${id}`, options);
    // This screen is gone, so the progress goes to the list, which may already show older numbers.
    if (answer && !isPresent()) quests().refreshQuests(answer.quests);
    handleAnswer(answer, isPresent(), {
      expects: successIn,
      draw: (outcome, answer) => {
        // The model comes first, because `showSuccess` reads the stars and the end of the quest
        // from it.
        this.updateQuest(answer);
        this.showSuccess(outcome);
        // Such an answer counts as a success but brings no result, so the progress is fetched
        // separately.
        if (!answer.quest_response) this.reload();
      },
      refused: (msg, answer) => {
        this.updateQuest(answer);
        this.showRefusalCard(answer.quest_response as QuestRefusal | null | undefined, msg);
      },
      // After a lost answer the quest may or may not have been done, so the server is asked for
      // its progress.
      refresh: (isLost) => isLost && this.reload(),
    });
  }

  /** Loads the quest's progress from the server. */
  private async reload(): Promise<void> {
    const isPresent = this.trackPresence();
    const fresh = await quests().reload();
    // Loading is another wait, so presence is checked again before anything is drawn.
    if (!isPresent()) return;
    this.updateQuest({ quests: fresh });
    this.drawQuest();
  }

  closeResponse(): void {
    this.$('#quest_response_results_container').addClass('hide');
    // Undoes the lock that `animateQuestResponse` puts on the button after a quest that can drop a
    // raid key.
    this.$('#bb_quest_do_quest_again').removeClass('disabled');
  }

  /** Closes the result at a tap on the row of buttons, which also receives the taps on disabled buttons. */
  readResponse({ target, currentTarget }: ViewEvent): void {
    const isRead = this.$('#quest_response_results_container').hasClass('hide');
    // Target and current target are the same only if the row itself was hit. A tap on a working
    // button has the button as its target and is left to its own handler.
    if (target === currentTarget && !isRead) this.closeResponse();
  }

  backToList(): void {
    header().backButton();
  }

  close(): void {
    this.$el.remove();
    OrrinMobile.revertContext('quest_response_view');
  }

  // --- allies

  /** Opens the card of the ally. The result stays open, so that the player can return to the card. */
  thankAlly(tap: ViewEvent): void {
    // Otherwise the tap would go on to the panel around the name and run `closeResponse`.
    tap.stopPropagation();
    if (this.ally) inlineCard().render('outbreak_assist', this.ally);
  }

  findAlly(tap: ViewEvent): void {
    tap.stopPropagation();
    inlineCard().render('outbreak_no_assist');
  }

  // --- raid keys

  closeRaidDropResponse(): void {
    this.closeResponse();
    // Brings back the usual buttons, which `showSuccess` has replaced after a found key.
    this.drawButtons('quest_response_button_regular_template');
  }

  viewRaidProgress(): void {
    inlineCard().render('raid_boss');
    this.closeRaidDropResponse();
  }

  // --- results

  /** Updates the quest's progress from an answer. */
  private updateQuest({ quests }: QuestAnswer): void {
    const { model } = this;
    // Ids are compared as numbers because the server may send '7' for 7. Without a match the model
    // stays as it is.
    const quest = listOf(quests).find(({ id }) => Number(id) === Number(model.attributes.id));
    if (quest) model.set(quest);
    // Takes away the button for help of an earlier attempt. `showSuccess` runs later and adds a
    // new one if the outcome has it.
    this.$('#quest_ask_for_help_container').empty();
  }

  private showRefusalCard(refusal?: Partial<QuestRefusal> | null, reason = refusal?.msg): void {
    const { id: q_id, inv_in } = this.model.attributes;
    const act = refusal?.act;
    // The order of the checks decides. Data wins over the icon, even an empty object, and opens
    // the card for missing items. The icon `en` without data wins over the class. Anything else
    // shows the reason as text.
    if (!act?.data && act?.icon === 'en') inlineCard().render('no_energy');
    else if (act?.data || MISSING_ITEM_CLASSES.includes(act?.class ?? '')) {
      inlineCard().render('missing_quest_items', { q_id, items: listOf(inv_in) });
    } else showRefusal(reason);
    OrrinMobile.playSoundEffect('general_failure');
  }

  private showSuccess(outcome: QuestOutcome): void {
    // Has to come before `animateQuestResponse`, which toggles a class on the button that does the
    // quest again.
    if (flagIn(outcome.raid_drop)) this.drawButtons('quest_raid_drop_key_buttons');
    this.animateQuestResponse(outcome);
    this.updateQuestResults(outcome);
    OrrinMobile.playSoundEffect('quest_success');
    this.framework.notify('quest_completed', 'goals');
    if (!isTruthy(outcome.help_button)) return;
    const button = this.markup('quest_ask_for_help_template', 'quest_response');
    this.$('#quest_ask_for_help_container').html(button);
  }

  private animateQuestResponse(outcome: QuestOutcome): void {
    const { alliance_assist: assist, can_share_contract } = outcome;
    // Has three states: true for a found key, false for a quest that could drop one but didn't,
    // and undefined for a quest without raid keys.
    const foundKey = flagIn(outcome.raid_drop);
    // Also set if nobody helped, so that a tap can't open the card of an earlier ally.
    this.ally = assist?.squad_user;
    const hasRoom = Number(assist?.space_avail) === 1 && flagIn(can_share_contract);
    const animated = !OrrinMobile.shouldDisableAnimations();
    const vars = {
      ...outcome,
      gains: this.gains(outcome),
      drops: drops(outcome),
      no_key: foundKey === false,
      animated,
      // Not in the tutorial, because the card leads to messages and profiles.
      assist: !player().isInFtue() && (this.ally || hasRoom) && assist,
    };
    this.$('#quest_response_results').html(this.markup('quest_response_wrapper_template', 'quest_response', vars));
    // If the quest can drop a raid key, the player has to close the result first.
    this.$('#bb_quest_do_quest_again').toggleClass('disabled', foundKey !== undefined);
    showOutcome(this.$('#quest_response_results_container'), foundKey ? 'frost' : 'moss');
  }

  /**
   * Builds the line of gains and costs in the order they are shown. Cash and XP are left out only
   * if undefined. The kills carry the number still left in brackets, unless that is 0 or absent.
   * Energy is shown as a cost, so a quest for 5 gives -5.
   */
  private gains({ cash, kills, kills_remaining: left, xp, gps }: QuestOutcome): Amount[] {
    const texts = ZEPLanguage.getDictionary('quest_response');
    return [
      ...(cash === undefined ? [] : [gain('coin', cash)]),
      ...gainsOf(['other', kills, numberIn(left) ? `${texts.kills} (${left} ${texts.left})` : texts.kills]),
      ...(xp === undefined ? [] : [gain('other', xp)]),
      gain('spent', -numberIn(this.model.attributes.en), texts.energy),
      ...gainsOf(['other', gps, texts.gp]),
    ];
  }

  /** Redraws the quest. After the last star it returns to the list, unless the player has found items. */
  private updateQuestResults({ inv_out }: QuestOutcome): void {
    this.drawQuest();
    const { ach } = this.model.attributes;
    // All three have to hold: the last attempt earned a star, the quest is complete, and there are
    // no found items that the player would miss.
    const isOver = flagIn(ach?.target_achieved) && flagIn(ach?.is_complete) && !listOf(inv_out).length;
    if (isOver && this.framework.isNetworkUnlocked()) load('load_quest', Router.redirect, { dont_track: true });
  }

  // --- drawing

  private drawButtons(template: TemplateId): void {
    this.$('#quest_response_buttons').html(this.markup(template, 'quest_response'));
  }

  /** Updates the existing elements, so that the progress bar is animated. */
  private drawQuest(): void {
    const { attributes: quest } = this.model;
    const { rate, ach } = quest;
    // The fallback to an empty object lets a quest without any record draw three empty stars.
    const { current_completes, star_count = DEFAULT_STARS, target_achieved } = ach ?? {};
    const earned = numberIn(current_completes);
    // Takes the larger number, so that no earned star gets lost: 4 earned of 3 gives four stars.
    // Only the last earned one can be new, so with 2 earned after a reached target it is the one
    // at index 1.
    const stars = Array.from({ length: Math.max(earned, numberIn(star_count)) }, (_, index) => ({
      earned: index < earned,
      isNew: flagIn(target_achieved) && index === earned - 1,
    }));
    this.$('#quest_terms').html(questTerms(this, quest));
    this.$('#quest_progress').css('width', `${rate}%`);
    this.$('#quest_progress_contents').html(this.markup('quest_mastery_template', 'quest_response', { stars, rate }));
    this.$('#quest_response_user_char').attr('src', ach?.img ?? '');
    // The fallback matters, because `toggleClass` with undefined would flip the class instead of
    // removing it.
    this.$('#quest_mastery').toggleClass('mastered', flagIn(ach?.is_complete) ?? false);
  }
}

/**
 * Decides whether an answer is a success, and undefined leads to the refusal. Without a response,
 * the player's record counts as a success as long as no message came with it. With one, its `txn`
 * flag decides, so 1 succeeds and '0' is refused.
 */
function successIn(answer: QuestAnswer): QuestOutcome | undefined {
  const { quest_response: outcome, user } = answer;
  if (!outcome) return user && !messageIn(answer) ? { txn: true } : undefined;
  return flagIn(outcome.txn) ? (outcome as QuestOutcome) : undefined;
}

/** Returns the found items. Raid keys have no attack or defense. */
const drops = ({ inv_out, raid_drop }: QuestOutcome): Item[] =>
  listOf(inv_out).map(({ own, att, def, ...item }) =>
    itemTile(
      flagIn(raid_drop) ? item : { ...item, att, def, note: `(${own} ${ZEPLanguage.fetch('quest_response.owned')})` },
    ),
  );
