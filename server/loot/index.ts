import { chests } from './chests';
import { dailyRewards } from './daily-rewards';

export const loot = [chests, dailyRewards].flat();
