import { bossList, inlineCard } from '../../../application/navigation/screens';
import { flagIn, listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { RaidEventView } from '../raid-event-view';
import type { RaidEventReward, RaidTotalizer } from './answers';

interface Totals {
  totalizer?: RaidTotalizer;
  event_reward?: RaidEventReward;
}

/** Panel with the kills of all players together, and the goals for which they get rewards. */
@view<RaidTotalizerView>({
  events: {
    'click .raid-total-tab': 'showPart',
    'click #bb_raid_event_collect': 'collectRaidEventReward',
    'click .totalizer-collect-reward': 'totalizerCollectReward',
    'click #raid_leaderboard_reward_info': 'openRaidLeaderRewardInfo',
  },
})
export class RaidTotalizerView extends RaidEventView {
  private totals: Totals = {};

  postInit(totals: Totals): void {
    this.totals = totals;
  }

  override render(): void {
    const { totalizer, event_reward: reward } = this.totals;
    if (reward && flagIn(reward.is_totalizer_prereq))
      this.draw('raid_total_result_template', resultVars(reward, totalizer));
    else if (reward && flagIn(reward.is_totalizer_reward))
      this.draw('raid_total_template', goalsVars(totalizer, reward));
    else if (reward || !totalizer) this.$el.addClass('hide');
    else if ('expired' in totalizer) this.draw('raid_total_template', goalsVars(totalizer, {}));
    else if (flagIn(totalizer.is_multi_goal) === false) this.draw('raid_total_single_template', { ...totalizer });
    else this.draw('raid_total_template', goalsVars(totalizer));
  }

  /** Switches between the next goals and those already reached. */
  showPart({ currentTarget }: ViewEvent): void {
    for (const tab of this.$('.raid-total-tab')) tab.classList.toggle('chosen', tab === currentTarget);
    this.$('.raid-total-part').addClass('hide').filter(`#${currentTarget.dataset.part}`).removeClass('hide');
  }

  collectRaidEventReward(tap: ViewEvent): void {
    this.collect(tap, 'raid_leaderboard_collect');
  }

  totalizerCollectReward(tap: ViewEvent): void {
    this.collect(tap, 'raid_totalizer_reward_collect');
  }

  /** Shows the rewards. The tap must not fold the panel too, whose title contains the button. */
  openRaidLeaderRewardInfo(tap: ViewEvent): void {
    tap.preventDefault();
    this.ask(`get_raid_leader_reward_info/${this.totals.totalizer?.boss_id}`, (rewards) =>
      inlineCard().render('raid_leaderboard_reward_info', rewards),
    );
  }

  /** Collects the reward. The button stays until the answer arrives, so that the player can try again. */
  private collect(tap: ViewEvent, card: 'raid_leaderboard_collect' | 'raid_totalizer_reward_collect'): void {
    this.transact(tap, 'collect_raid_event/', {
      draw: (rewards) => {
        tap.currentTarget.remove();
        inlineCard().render(card, rewards);
      },
      refresh: () => bossList().refresh(),
    });
  }

  private draw(
    template: 'raid_total_template' | 'raid_total_single_template' | 'raid_total_result_template',
    vars: object,
  ): void {
    const { totalizer, event_reward } = this.totals;
    const { lang, kills, goal, bar_numbers } = totalizer ?? {};
    const all = goal ?? bar_numbers?.right;
    this.drawEvent({
      title: template === 'raid_total_result_template' ? event_reward?.collect_title : lang?.title,
      status: kills === undefined || all === undefined ? [] : [{ icon: iconOf(totalizer), text: `${kills} / ${all}` }],
      needsAttention: event_reward,
      help: template === 'raid_total_single_template' ? 'raid_leaderboard_reward_info' : undefined,
      contents_html: this.markup(template, ['card', 'raid'], vars),
    });
  }
}

/** Returns the icon of what is counted. */
const iconOf = (totalizer?: RaidTotalizer): string => totalizer?.lang?.mobile_icon || 'icon-skull';

function resultVars(reward: RaidEventReward, totalizer?: RaidTotalizer): object {
  const isComplete = flagIn(reward.totalizer?.complete);
  return {
    ...reward,
    goal_percent: totalizer?.goal_percent ?? reward.totalizer?.goal_perc,
    isComplete,
    pays: isComplete && reward.can_collect,
  };
}

/** Returns the variables for several goals. With a `reward`, even an empty one, the event is over. */
function goalsVars(totalizer: RaidTotalizer = { lang: {} }, reward?: RaidEventReward): object {
  const { lang = {}, is_multi_goal, dots = {}, bar_numbers = {}, past_checkpoints } = totalizer;
  const checkpoints = listOf(past_checkpoints);
  const goals = [
    { number: bar_numbers.left, text: lang.left_text, reached: true },
    ...(flagIn(is_multi_goal) ? [{ number: bar_numbers.mid, text: lang.mid_text, reached: dots.mid }] : []),
    { number: bar_numbers.right, text: lang.right_text, reached: dots.right },
  ];
  return {
    ...totalizer,
    lang,
    icon: iconOf(totalizer),
    goals,
    checkpoints,
    isOver: Boolean(reward),
    empty: checkpoints.length ? '' : reward ? lang.empty_checkpoints_over : lang.empty_checkpoints,
    pays: reward?.can_collect,
  };
}
