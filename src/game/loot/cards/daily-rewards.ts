import { secondsFromNow } from '../../application/formatting/clock';
import { dailyRewards, header, inlineCard, shop } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import { type Frame, type FrameButton, gotItButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { drawCard, pictureUrlOf, safeMarkup, showCountdown, showFilter } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { flagIn, listOf, numberIn } from '../../views/server-values';
import { closeIfLost, handleAnswer } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { Treasure } from '../chests/answers';
import { inWords, treasuresIn } from '../chests/treasures';
import type { Collection, DailyRewards, RewardDetails } from '../daily-rewards/answers';
import { layOut, revealThen } from './spread';

const PREFERENCES = ['energy', 'stamina', 'none'] as const;

/** The reward for today, and the days around it. */
export const dailyRewardsCard: InlineCard<DailyRewards> = {
  template: 'daily_rewards_template',
  texts: ['card', 'daily_rewards'],
  layer: 'top-0 z-2010 pt-26',
  vars(rewards, host) {
    const { has_collected_today, daily_rewards_details, timer_box_text, warning_msg, maintenance_msg } = rewards;
    return {
      // A beginner leaves with the reward, or when there is none.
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

/** An answer may say no more than that something was done. */
function showDays(answer: DailyRewards): void {
  if (answer.daily_rewards_details) dailyRewards().render(answer);
  else reload();
}

/** The card has closed. */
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
      const news = [ZEPLanguage.fetch('daily_rewards.collected'), treasures ? inWords(treasures) : name];
      return news.filter(Boolean).join(': ');
    },
    refresh: () =>
      isShown &&
      host.refreshFrom('get_daily_reward_data/', (rewards) => {
        drawCard(host, dailyRewardsCard, rewards);
        tellGoals(host, rewards);
      }),
  });
  if (!treasuresOf(collected) || !isShown) header().resumeUpdates();
  if (collected) tellGoals(host, collected);
}

/** Takes the reward off the goals if it was collected. After a lost answer only the next record says so. */
function tellGoals({ framework }: InlineCardView, { has_collected_today }: DailyRewards): void {
  if (flagIn(has_collected_today)) framework.notify('daily_reward_collected', 'daily_rewards');
}

const treasuresOf = ({ collection_results }: Collection = {}): Treasure[] | undefined =>
  collection_results?.reward_type === 'item' ? treasuresIn(collection_results.rewards) : undefined;

function showCollected(answer: Collection): void {
  const { reward_type, name = '', image = '' } = answer.collection_results ?? {};
  const treasures = treasuresOf(answer);
  // Cards of their own lie below the header, which counts what they bring.
  if (treasures) inlineCard().render('daily_reward_items', treasures);
  else if (reward_type === 'lootchest') inlineCard().render('daily_reward_chest', { name, src: pictureUrlOf(image) });
  else showDays(answer);
}

// --- what was in it

const back = (): FrameButton => ({ ...gotItButton(), class: 'ember dr-return-button' });

const taps: InlineCard<unknown>['taps'] = { '.dr-return-button': goBack, '.alert-close': endLesson };

function goBack(host: InlineCardView): void {
  if (!host.model.isInFtue()) {
    reload();
    return;
  }
  host.dismissCard();
  endLesson(host);
}

export const collectedChest: InlineCard<{ name: string; src: string }> = {
  template: 'generic_modal_template',
  vars: (chest, host): Frame => ({
    won: true,
    title: ZEPLanguage.fetch('daily_rewards.rewards'),
    content_html: host.markup('daily_reward_chest_template', 'daily_rewards', chest),
    buttons: [{ title: ZEPLanguage.fetch('daily_rewards.view_chests'), class: 'frost dr-view-lootchests' }, back()],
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

export const mysteryItem: InlineCard<Treasure[]> = {
  template: 'generic_modal_template',
  vars: (_, host): Frame => ({
    won: true,
    title: ZEPLanguage.fetch('daily_rewards.rewards'),
    content_html: host.markup('daily_reward_items_template', 'daily_rewards'),
    buttons: revealThen(back(), ZEPLanguage.fetch('daily_rewards.reveal')),
  }),
  taps,
  drawn: (host, treasures) => layOut(host, treasures),
};

// --- what the next ones should be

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
    // Not before it is confirmed.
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
        : [back()],
    };
  },
  taps: {
    ...taps,
    '.dr-pref-confirm-button'(host, tap, { key }) {
      host.transact(tap, `update_daily_reward_preference/${key}`, {
        draw: showDays,
        refresh: closeIfLost(host, reload),
      });
    },
  },
};
