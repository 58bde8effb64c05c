import { inlineCard } from '../../application/navigation/screens';
import { isEmpty } from '../../views/server-values';
import type { LinkRewards } from './answers';

/** Shows the rewards for which a link has opened a screen. Returns false if there are none. */
export function showLinkRewards({ campaign_rewards, rewards }: LinkRewards, overPage = true): boolean {
  if (!isEmpty(campaign_rewards)) {
    inlineCard().render('campaign_reward_modal', campaign_rewards, overPage);
  } else if (!isEmpty(rewards)) inlineCard().render('view_reward', rewards);
  else return false;
  return true;
}
