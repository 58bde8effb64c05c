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
import { countIn, countWaiting, type GoalsState, nothingKnown, take } from './state';

declare module '../../framework/events' {
  /** What brings a goal nearer. */
  interface GoalsEvents {
    battle_completed: NoData;
    boss_attacked: NoData;
    helped: NoData;
    no_loot_chests: NoData;
  }
}

const REWARD = '#daily_reward_goal';

/**
 * What the player can do today. There are two: "goals" lives as long as the page, hears what happens and counts what
 * waits on the icon in the header; "goals_view" is the page. Both know the same.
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
  private state: GoalsState = nothingKnown();
  /** The player has had today's reward, and still looks at what it was. */
  private isRewarded = false;

  postInit(): void {
    const counting = this.framework.fetchView('goals');
    if (counting) this.state = counting.state;
    else this.framework.subscribe(this, ['daily_rewards', 'goals', 'app']);
  }

  handleEvent(...[event, data]: EventOn<'daily_rewards' | 'goals' | 'app'>): void {
    const { state } = this;
    switch (event) {
      case 'user_authenticated':
        // Somebody else may play now.
        Object.assign(state, nothingKnown());
        return;
      case 'main_display_changed':
        // The player has gone elsewhere, unless it is the card itself.
        this.isRewarded &&= OrrinMobile.isCurrentContext('rewards_modal_view');
        return;
      case 'inline_card_dismissed':
        if (this.isRewarded) this.leadOn();
        return;
      case 'faction_quest_increment':
        this.tellOfQuest();
        return;
      case 'daily_reward_collected':
        state.reward_data = false;
        // A beginner is led on by the tutorial.
        this.isRewarded = !player().isInFtue();
        break;
      case 'no_loot_chests':
        state.loot_chest = false;
        break;
      case 'set_loot_chest_count':
        state.loot_chest = countIn(data);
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

  // --- the icon

  /** Nobody waits for it. */
  async updateBadge(): Promise<void> {
    if (player().isInFtue()) return;
    const answer = await askInBackground('get_goals_data/');
    if (answer) this.renderBadge(answer);
  }

  renderBadge(answer: GoalsAnswer): void {
    if (!answer.rewards) return;
    take(this.state, answer);
    this.updateGoalsIcon();
  }

  updateGoalsIcon(): void {
    header().setGoalIconAccess();
    if (player().isInFtue()) header().setGoalIconAccessInactive();
    else header().setGoalIconAccessActive(countWaiting(this.state));
  }

  // --- the page

  showGoals(): void {
    load('get_goals_data/', (answer) => goals().render(answer), {
      expects: (answer: GoalsAnswer) => answer.rewards && answer,
    });
  }

  override render(answer: GoalsAnswer): void {
    if (answer.rewards) {
      take(this.state, answer);
      this.draw();
    }
    this.updateGoalsIcon();
  }

  private draw(): void {
    const rows = goalsOf(this.state, (key) => this.getImage(key));
    const waiting = rows.find(({ id, done }) => `#${id}` === REWARD && !done);
    const vars = { waiting, goals: rows.filter((row) => row !== waiting) };
    $('#game_content').html(this.markup('goals_panel_template', 'goals', vars));
    this.setElement($('#goals_panel'));
    this.runTimer();
    this.showActivities();
    header().setTitle(this.getText('goals.title'));
    OrrinMobile.setAnalyticsScreen('goals');
    enterContext(this, 'inline', 'goals_view');
    if (player().isInFtue()) this.lightReward();
  }

  private runTimer(): void {
    const times = '#goals_panel .timer-container';
    showCountdown(this, times, nextMidnight(), { identifier: 'goals_timer', done: this.runTimer });
  }

  private showActivities(): void {
    const { daily_activities: server_banners } = this.state;
    // They would lead beginners away from the reward.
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

  /** The tutorial has led the player to the icon, and says how the rest looks. */
  private lightReward(): void {
    const next = player().getFTUEPostRenderObject();
    if (!next) return;
    if (this.$(REWARD).length && next.args.length === 3) {
      const { funnel_event: _, ...surroundings } = next.args[2] as HighlightOptions;
      next.args = [surroundings];
      player().logFTUEStage('home_menu_goals');
      $('#daily_reward_icon').removeClass('ftue-yellow-glow-highlight-daily-icon');
    }
    next.callback.call(next.scope, REWARD, 'ftue-yellow-glow-highlight', ...next.args);
  }

  // --- ways on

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

  // --- what happens

  /** To the goals, once the player has seen what there is to see. */
  private async leadOn(): Promise<void> {
    const isLast = startOpening();
    // The card has yet to leave, and what closed it may lead elsewhere.
    await Promise.resolve();
    // Another card may have come meanwhile.
    if (!this.isRewarded || !isLast() || inlineCard().el.isConnected) return;
    this.isRewarded = false;
    this.showGoals();
  }

  private tellOfQuest(): void {
    const { framework } = this;
    if (framework.isFlagSet('faction_event_alert_disabled')) return;
    framework.notify('add_to_queue_if_empty', 'top_notif', this.buildTopNotifPayload());
  }

  /** The player's record still has the quest as it was. */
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
