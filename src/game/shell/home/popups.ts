import type { Framework } from '../../../framework/index';
import { OrrinMobile, player } from '../../application';
import type { HomeAnswer } from '../../application/answers';
import { now } from '../../application/formatting/clock';
import { dailyRewards, faction, home, inlineCard } from '../../application/navigation/screens';
import { isEmpty } from '../../views/server-values';
import { askForPush, isPushUndecided, shouldDisplayPushNotifPrePrompt } from './push-prompt';

/** A card that the home screen may open by itself. */
interface Popup {
  isDue(framework: Framework, answer: HomeAnswer): unknown;
  open(framework: Framework, answer: HomeAnswer): void;
}

const MONTH = 2592000;

/** Cards in order of importance. Only the first one that is due opens. */
const POPUPS: Popup[] = [
  popupForField('raid_games_comp', (result) => inlineCard().render('raid_games_comp', result)),
  popupForField('account_link_reward', (reward) => inlineCard().render('account_link_reward_modal', reward)),
  popupForField('campaign_rewards', (rewards) => inlineCard().render('campaign_reward_modal', rewards, true)),
  popupForField('rewards', (rewards) => inlineCard().render('view_reward', rewards)),
  popupForField('faction_quest_reward', (reward) => faction().factionQuestViewCollectModal(reward)),
  {
    isDue: async (_framework) => (await isPushUndecided()) && shouldDisplayPushNotifPrePrompt(),
    open: askForPush,
  },
  {
    isDue: (framework) => framework.isFlagSet('pop_rate_us_modal'),
    open(framework) {
      inlineCard().render('feedback', { rate: true });
      framework.deleteItem('pop_rate_us_modal');
    },
  },
];

/** More cards, which are checked after the others when the game has just started. */
const LAUNCH_POPUPS: Popup[] = [
  {
    isDue: (framework) => player().get('warning_message') && isNewDay(framework, 'player_warning_modal_shown_ts'),
    open(framework) {
      inlineCard().render('warning_modal');
      framework.writeInteger('player_warning_modal_shown_ts', now());
    },
  },
  popupForField('offline_achievements', (achievements) => inlineCard().render('offline_achievement', achievements)),
  {
    isDue: (framework) => now() - (framework.getInteger('npp_invite_prompt_ts') || 0) > MONTH && hasRoomForFriends(),
    open(framework) {
      inlineCard().render('view_npp_invite');
      framework.writeInteger('npp_invite_prompt_ts', now());
    },
  },
  {
    isDue: (framework, { daily_rewards }) =>
      !isEmpty(daily_rewards) && isNewDay(framework, 'daily_reward_modal_shown_ts'),
    open(framework, { daily_rewards = {} }) {
      dailyRewards().render(daily_rewards);
      framework.writeInteger('daily_reward_modal_shown_ts', now());
    },
  },
  popupForField('suggested_faction', (suggested_faction) => {
    const { faction_router } = home();
    inlineCard().render('faction_recommendation', { faction_router, suggested_faction }, true);
  }),
];

export async function openFirstDuePopup(answer: HomeAnswer, fromLaunch: boolean): Promise<void> {
  const { framework } = OrrinMobile;
  for (const { isDue, open } of fromLaunch ? [...POPUPS, ...LAUNCH_POPUPS] : POPUPS) {
    if (!(await isDue(framework, answer))) continue;
    open(framework, answer);
    return;
  }
}

/** Defines a card that opens when the answer contains the field. */
function popupForField<F extends keyof HomeAnswer>(
  field: F,
  open: (record: NonNullable<HomeAnswer[F]>) => void,
): Popup {
  return {
    isDue: (_, { [field]: record }) => record && !isEmpty(record),
    open: (_, { [field]: record }) => record && open(record),
  };
}

/**
 * Whether the stored time is before today, by the player's own clock. A time in the future counts too: the clock was
 * wrong when it was stored.
 */
function isNewDay(framework: Framework, key: string): boolean {
  const last = framework.getInteger(key) || 0;
  return last < new Date().setHours(0, 0, 0, 0) / 1000 || last > now();
}

function hasRoomForFriends(): boolean {
  const { gen_friend, gen_max_friend } = player().attributes;
  return gen_friend === undefined || gen_max_friend === undefined || gen_friend < gen_max_friend;
}
