import { load } from '../../application';
import { enterContext } from '../../application/navigation/opening';
import { inlineCard } from '../../application/navigation/screens';
import { ZEPView } from '../../views/zep-view';
import type { DailyRewards } from './answers';

/** Opens the daily rewards card for other features. */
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
