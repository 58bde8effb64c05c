import $ from 'jquery';
import type { EventOn, NoData } from '../../framework/events';
import { enterContext, load, OrrinMobile, player } from '../application';
import { nextMidnight } from '../application/formatting/clock';
import { formatFull } from '../application/formatting/number-formats';
import { startOpening } from '../application/navigation/opening';
import {
  achievements,
  dailyRewards,
  faction,
  goals,
  header,
  inlineCard,
  shop,
} from '../application/navigation/screens';
import type { TopNotifPayload } from '../application/session/top-notices';
import type { HighlightOptions } from '../application/tutorial/ftue-router';
import { openPanel, showCountdown } from '../shell';
import { askInBackground } from '../views/requests';
import { numberIn, percentOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { GoalsAnswer } from './answers';
import { goalsOf } from './kinds';
import { applyAnswer, countCollectable, emptyGoalsState, type GoalsState, parseCount } from './state';

declare module '../../framework/events' {
  /** Events that change the progress of a goal. */
  interface GoalsEvents {
    battle_completed: NoData;
    boss_attacked: NoData;
    helped: NoData;
    no_loot_chests: NoData;
  }
}

const REWARD_ROW = '#daily_reward_goal';

/**
 * The list of today's goals. This view exists twice, with a shared state: "goals_view" is the screen, while "goals" lives
 * as long as the page, listens to events and updates the icon in the header.
 */
@view<GoalsView>({
  events: {
    'click .daily_rewards': 'showDailyRewards',
    'click .daily_gp': 'showGPModal',
    'click .bb_achievement': 'showAchievements',
    'click .bb_faction_quest': 'showFactionQuests',
    'click .bb_faction_season': 'collectSeason',
    'click .bb_daily_quest': 'showDaiyQuests',
    'click .bb_loot_chest': 'showLootChests',
  },
})
export class GoalsView extends ZEPView {
  private state: GoalsState = emptyGoalsState();
  /** True while the player is still looking at the reward that was just collected. */
  private hasJustCollected = false;

  postInit(): void {
    const listener = this.framework.fetchView('goals');
    if (listener) this.state = listener.state;
    else this.framework.subscribe(this, ['daily_rewards', 'goals', 'app']);
  }

  handleEvent(...[event, data]: EventOn<'daily_rewards' | 'goals' | 'app'>): void {
    const { state } = this;
    switch (event) {
      case 'user_authenticated':
        // Another player may have signed in.
        Object.assign(state, emptyGoalsState());
        return;
      case 'main_display_changed':
        // Opening the rewards card also triggers this event. Any other screen means that the player has left.
        this.hasJustCollected &&= OrrinMobile.isCurrentContext('rewards_modal_view');
        return;
      case 'inline_card_dismissed':
        if (this.hasJustCollected) this.returnToGoals();
        return;
      case 'faction_quest_increment':
        this.showQuestProgress();
        return;
      case 'daily_reward_collected':
        state.reward_data = false;
        // The tutorial decides what a beginner sees next.
        if (OrrinMobile.isCurrentContext('rewards_modal_view')) this.hasJustCollected = !player().isInFtue();
        // The player closed the card before the answer came, so the list may still offer the reward.
        else goals().refreshFrom('get_goals_data/', goals().render);
        break;
      case 'no_loot_chests':
        state.loot_chest = false;
        break;
      case 'set_loot_chest_count':
        state.loot_chest = parseCount(data);
        break;
      case 'daily_quest_complete':
        state.daily_quest = state.daily_quest && state.daily_quest > 0 ? state.daily_quest - 1 : false;
        break;
      case 'helped':
      case 'boss_attacked':
      case 'quest_completed':
      case 'battle_completed':
      case 'ftue_completed':
        break;
      default:
        return;
    }
    this.updateGoalsIcon();
  }

  // --- icon in the header

  /** Loads the number on the icon. Fails silently. */
  async updateBadge(): Promise<void> {
    if (player().isInFtue()) return;
    const answer = await askInBackground('get_goals_data/');
    if (answer) this.renderBadge(answer);
  }

  renderBadge(answer: GoalsAnswer): void {
    if (!answer.rewards) return;
    applyAnswer(this.state, answer);
    this.updateGoalsIcon();
  }

  updateGoalsIcon(): void {
    header().setGoalIconAccess();
    if (player().isInFtue()) header().setGoalIconAccessInactive();
    else header().setGoalIconAccessActive(countCollectable(this.state));
  }

  // --- screen

  showGoals(): void {
    load('get_goals_data/', (answer) => goals().render(answer), {
      expects: (answer: GoalsAnswer) => answer.rewards && answer,
    });
  }

  override render(answer: GoalsAnswer): void {
    if (answer.rewards) {
      applyAnswer(this.state, answer);
      this.draw();
    }
    this.updateGoalsIcon();
  }

  private draw(): void {
    const rows = goalsOf(this.state, (key) => this.getImage(key));
    const reward = rows.find(({ id, done }) => `#${id}` === REWARD_ROW && !done);
    const vars = { reward, goals: rows.filter((row) => row !== reward) };
    $('#game_content').html(this.markup('goals_panel_template', 'goals', vars));
    this.setElement($('#goals_panel'));
    this.startTimer();
    this.showActivities();
    header().setTitle(this.getText('goals.title'));
    OrrinMobile.setAnalyticsScreen('goals');
    enterContext(this, 'inline', 'goals_view');
    if (player().isInFtue()) this.highlightReward();
  }

  private startTimer(): void {
    const times = '#goals_panel .timer-container';
    showCountdown(this, times, nextMidnight(), { identifier: 'goals_timer', done: this.startTimer });
  }

  private showActivities(): void {
    const { daily_activities: server_banners } = this.state;
    // The banners would distract beginners from the reward.
    if (!server_banners.length || player().isInFtue()) return;
    const carousel = this.framework.getPersistentView('daily_activities_carousel_view', 'DailyActivitiesCarouselView', {
      banner_template: 'banner_half_page_split_panel_template',
      server_banners,
      include_border: false,
      include_nav_dots: true,
      skip_update: true,
      auto_scroll: true,
      banners_z_index: 2,
    });
    if (carousel) carousel.render('goals_daily_activities_carousel', 'goals_view');
  }

  /** Highlights the reward for a beginner, who has come here through the tutorial. */
  private highlightReward(): void {
    const next = player().getFTUEPostRenderObject();
    if (!next) return;
    if (this.$(REWARD_ROW).length && next.args.length === 3) {
      const { funnel_event: _, ...surroundings } = next.args[2] as HighlightOptions;
      next.args = [surroundings];
      player().logFTUEStage('home_menu_goals');
      $('#daily_reward_icon').removeClass('ftue-yellow-glow-highlight-daily-icon');
    }
    next.callback.call(next.scope, REWARD_ROW, 'ftue-yellow-glow-highlight', ...next.args);
  }

  // --- links

  showDailyRewards(): void {
    dailyRewards().preRender();
  }

  showGPModal(): void {
    inlineCard().render('gamer_points');
  }

  showAchievements(): void {
    achievements().openAchievementsPage();
  }

  showFactionQuests(): void {
    const { in_faction, faction_id } = player().attributes;
    if (in_faction === true && faction_id) faction().renderFactionExternal(faction_id, false, false, true);
  }

  showDaiyQuests(): void {
    shop().showDailyQuests();
  }

  showLootChests(): void {
    shop().showLootChests();
  }

  collectSeason(tap: ViewEvent): void {
    this.transact(tap, 'collect_faction_season_rewards/', {
      expects: 'txn',
      draw: (_, season) => {
        this.state.has_season = false;
        this.draw();
        this.updateGoalsIcon();
        openPanel('season_panel_view', 'SeasonPanelView', (panel) => panel.render(season));
      },
      toast: (_, { xp }) =>
        `${this.getText('season_panel.collected')} ${formatFull(xp)} ${this.getText('season_panel.xp')}`,
      refresh: () => this.refreshFrom('get_goals_data/', this.render),
    });
  }

  // --- reactions to events

  /** Opens the goals after the player has closed the reward card. */
  private async returnToGoals(): Promise<void> {
    const isLast = startOpening();
    // Wait until the card is gone. The tap that closed it may also open another screen.
    await Promise.resolve();
    // Another card may have opened in the meantime.
    if (!this.hasJustCollected || !isLast() || inlineCard().el.isConnected) return;
    this.hasJustCollected = false;
    this.showGoals();
  }

  private showQuestProgress(): void {
    const { framework } = this;
    if (framework.isFlagSet('faction_event_alert_disabled')) return;
    framework.notify('add_to_queue_if_empty', 'top_notif', this.buildTopNotifPayload());
  }

  /** Adds one step to the progress, since the player's record isn't updated yet. */
  buildTopNotifPayload(): TopNotifPayload {
    const { fq_prog, fq_max, fq_comp, fq_prog_tag, fq_title } = player().attributes;
    const max = numberIn(fq_max);
    const done = Math.min(numberIn(fq_prog) + 1, max);
    return {
      template_name: 'faction_quest_top_notif_template',
      template_vars: {
        fq: true,
        progress_width: `${max && (100 * done) / max}%`,
        progress_percent: `${percentOf(done, max)}%`,
        progress: fq_comp || `${done}/${max}`,
        progress_header_tag: fq_prog_tag,
        progress_header_title: fq_title,
      },
    };
  }
}
