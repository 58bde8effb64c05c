import { load } from '../../application';
import { enterContext } from '../../application/navigation/opening';
import { inlineCard } from '../../application/navigation/screens';
import { ZEPView } from '../../views/zep-view';
import type { DailyRewards } from './answers';

/** Where others find the reward for today, which is a card. */
export class DailyRewardsView extends ZEPView {
  preRender(): void {
    load('get_daily_reward_data/', (rewards) => this.render(rewards));
  }

  override render(rewards: DailyRewards): void {
    inlineCard().render('daily_rewards', rewards, 1);
    enterContext(inlineCard(), 'modal', 'rewards_modal_view');
  }

  close(): void {
    inlineCard().dismissCard();
  }
}
