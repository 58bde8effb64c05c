import { inlineCard } from '../../application/navigation/screens';
import { isEmpty } from '../../views/server-values';
import type { News } from './answers';

/** Shows what a link has led the player to a screen for. False when there is nothing. */
export function showLinkRewards({ campaign_rewards, rewards }: News, overPage = true): boolean {
  if (!isEmpty(campaign_rewards)) {
    inlineCard().render('campaign_reward_modal', campaign_rewards, overPage);
  } else if (!isEmpty(rewards)) inlineCard().render('view_reward', rewards);
  else return false;
  return true;
}
