import { secondsFromNow } from '../../application/formatting/clock';
import { dailyRewards, header, inlineCard, shop } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import { type Frame, type FrameButton, gotItButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { drawCard, pictureUrlOf, safeMarkup, showCountdown, showFilter } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { hasMoreThanMessage, refusalIn } from '../../views/refusals';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf, numberIn } from '../../views/server-values';
import { closeIfLost, handleAnswer } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { Treasure } from '../chests/answers';
import { namesAndCountsOf, treasuresIn } from '../chests/treasures';
import type { Collection, DailyRewards, RewardDetails } from '../daily-rewards/answers';
import { layOutTreasures, revealButtons } from './spread';

const PREFERENCES = ['energy', 'stamina', 'none'] as const;

/** Shows the daily rewards, and collects today's. */
export const dailyRewardsCard: InlineCard<DailyRewards> = {
  template: 'daily_rewards_template',
  texts: ['card', 'daily_rewards'],
  layer: 'top-0 z-2010 pt-26',
  vars(rewards, host) {
    const { has_collected_today, daily_rewards_details, timer_box_text, warning_msg, maintenance_msg } = rewards;
    return {
      // Beginners can't close the card before they have collected the reward, unless there is none.
      is_bound: host.model.isInFtue() && !flagIn(has_collected_today) && !warning_msg && !maintenance_msg,
      is_lesson: host.model.isInFtue(),
      is_collected: has_collected_today,
      is_timed: numberIn(rewards.time_rem) > 0,
      days: listOf(daily_rewards_details).map((day) => ({ ...day, src: pictureUrlOf(day.image) })),
      timer_html: timer_box_text && safeMarkup(timer_box_text),
      warning_html: warning_msg && safeMarkup(warning_msg),
      maintenance_html: maintenance_msg && safeMarkup(maintenance_msg),
    };
  },
  taps: { '#collect_daily_reward': collect, '.alert-close, .bb_close_inline_card': endLesson },
  drawn(host, rewards) {
    host.model.ftue_router?.doLogFunnelStage('goals_menu');
    showCountdown(host, '#daily_reward_timer', secondsFromNow(rewards.time_rem ?? 0), { refresh: reload });
    if (host.$('#dr_dd_wrapper').length) offerPreferences(host, rewards);
  },
};

const reload = (): void => dailyRewards().preRender();

/** Draws the rewards from an answer, or loads them if the answer doesn't contain any. */
function showRewards(answer: DailyRewards): void {
  if (answer.daily_rewards_details) dailyRewards().render(answer);
  else reload();
}

/** Continues the tutorial when a beginner closes the card. */
function endLesson(host: InlineCardView): void {
  if (host.model.isInFtue()) host.framework.notify('updateFTUEStage', 'app');
}

async function collect(host: InlineCardView, tap: ViewEvent): Promise<void> {
  const isPresent = host.trackPresence();
  const answer = await host.buy(tap, () => {
    header().pauseUpdates();
    return sendPurchase('collect_daily_rewards/');
  });
  if (answer === undefined) return;
  const isShown = isPresent();
  const collected = handleAnswer(answer, isShown, {
    draw: showCollected,
    toast(collection) {
      const { name = '' } = collection.collection_results ?? {};
      const treasures = treasuresOf(collection);
      const parts = [ZEPLanguage.fetch('daily_rewards.collected'), treasures ? namesAndCountsOf(treasures) : name];
      return parts.filter(Boolean).join(': ');
    },
    async refresh() {
      const rewards = await askInBackground('get_daily_reward_data/', { repeats: true });
      if (!rewards || refusalIn(rewards, hasMoreThanMessage)) return;
      if (isPresent()) drawCard(host, dailyRewardsCard, rewards);
      notifyGoals(host, rewards);
    },
  });
  if (!treasuresOf(collected) || !isShown) header().resumeUpdates();
  if (collected) notifyGoals(host, collected);
}

/** Tells the goals screen that today's reward was collected. Also called after a refresh, because an answer may get lost. */
function notifyGoals({ framework }: InlineCardView, { has_collected_today }: DailyRewards): void {
  if (flagIn(has_collected_today)) framework.notify('daily_reward_collected', 'daily_rewards');
}

const treasuresOf = ({ collection_results }: Collection = {}): Treasure[] | undefined =>
  collection_results?.reward_type === 'item' ? treasuresIn(collection_results.rewards) : undefined;

function showCollected(answer: Collection): void {
  const { reward_type, name = '', image = '' } = answer.collection_results ?? {};
  const treasures = treasuresOf(answer);
  // The header stays visible above these cards, and counts up to the new values.
  if (treasures) inlineCard().render('daily_reward_items', treasures);
  else if (reward_type === 'lootchest') inlineCard().render('daily_reward_chest', { name, src: pictureUrlOf(image) });
  else showRewards(answer);
}

// --- cards of collected rewards

const backButton = (): FrameButton => ({ ...gotItButton(), class: 'ember dr-return-button' });

const taps: InlineCard<unknown>['taps'] = { '.dr-return-button': goBack, '.alert-close': endLesson };

function goBack(host: InlineCardView): void {
  if (!host.model.isInFtue()) {
    reload();
    return;
  }
  host.dismissCard();
  endLesson(host);
}

export const collectedChestCard: InlineCard<{ name: string; src: string }> = {
  template: 'generic_modal_template',
  vars: (chest, host): Frame => ({
    won: true,
    title: ZEPLanguage.fetch('daily_rewards.rewards'),
    content_html: host.markup('daily_reward_chest_template', 'daily_rewards', chest),
    buttons: [
      { title: ZEPLanguage.fetch('daily_rewards.view_chests'), class: 'frost dr-view-lootchests' },
      backButton(),
    ],
  }),
  taps: {
    ...taps,
    '.dr-view-lootchests'(host) {
      host.dismissCard();
      endLesson(host);
      shop().showLootChests();
    },
  },
};

export const mysteryItemCard: InlineCard<Treasure[]> = {
  template: 'generic_modal_template',
  vars: (_, host): Frame => ({
    won: true,
    title: ZEPLanguage.fetch('daily_rewards.rewards'),
    content_html: host.markup('daily_reward_items_template', 'daily_rewards'),
    buttons: revealButtons(backButton(), ZEPLanguage.fetch('daily_rewards.reveal')),
  }),
  taps,
  drawn: (host, treasures) => layOutTreasures(host, treasures),
};

// --- preferred type of reward

function offerPreferences(host: InlineCardView, { preference = 'none', has_collected_today }: DailyRewards): void {
  showFilter({
    view_name: 'daily_rewards',
    filter_div: 'dr_dd_wrapper',
    target_div: 'inline_card_container',
    filter_item_list: PREFERENCES.map((key) => ({
      key,
      name: ZEPLanguage.fetch(`daily_rewards.pref_${key}`),
      default: key === preference,
    })),
    // Keep the old choice in the filter's title until the player has confirmed the new one.
    no_title_update: true,
    horiz_padding: 30,
    callback(key) {
      if (key === preference) return;
      const can_change = flagIn(has_collected_today) ?? false;
      const path = can_change
        ? (`get_daily_reward_preference_confirm_details/${key}` as const)
        : 'get_daily_reward_collect_before_confirm_details/';
      host.ask(path, (details) => drawCard(host, preferenceCard, { ...details, key: String(key), can_change }));
    },
  });
}

const preferenceCard: InlineCard<RewardDetails & { key: string; can_change: boolean }> = {
  template: 'generic_modal_template',
  vars({ image, desc, key, can_change }, host): Frame {
    const known = PREFERENCES.find((preference) => preference === key) ?? 'none';
    const vars = {
      can_change,
      resets: key === 'none',
      name: ZEPLanguage.fetch(`daily_rewards.pref_${known}`),
      src: pictureUrlOf(image),
      desc_html: safeMarkup(desc),
    };
    const button = (text: 'cancel' | 'confirm', look: string) => ({
      title: ZEPLanguage.fetch(`daily_rewards.${text}`),
      class: look,
    });
    return {
      title: ZEPLanguage.fetch(can_change ? 'daily_rewards.change' : 'daily_rewards.collect_first'),
      content_html: host.markup('daily_reward_preference_template', 'daily_rewards', vars),
      buttons: can_change
        ? [button('cancel', 'grey dr-return-button'), button('confirm', 'ember dr-pref-confirm-button')]
        : [backButton()],
    };
  },
  taps: {
    ...taps,
    '.dr-pref-confirm-button'(host, tap, { key }) {
      host.transact(tap, `update_daily_reward_preference/${key}`, {
        draw: showRewards,
        refresh: closeIfLost(host, reload),
      });
    },
  },
};
