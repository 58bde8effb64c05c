import { load } from './opening';
import { openAnswer } from './router-answers';
import { goHome } from './router-requests';
import { showFaction, showRaids } from './router-shortcuts';
import * as screens from './screens';

type OpenScreen = (data: object) => void;

const showNews: OpenScreen = (data) => load('load_social_new', openAnswer, { data });
const showOwnFaction: OpenScreen = (data) => showFaction(undefined, data);
const showBattlePass: OpenScreen = (data) => screens.battlePass().showRewards(data);
const showCrates: OpenScreen = (data) => screens.shop().showCrateShop(data);

/** Screens that show a campaign or reward. All others appear on the home screen. */
const CAMPAIGNS = new Map<unknown, OpenScreen>([
  ['raid', showRaids],
  ['news', showNews],
  ['faction', showOwnFaction],
  ['crates', showCrates],
  ['battlepass', showBattlePass],
]);
const REWARDS = new Map<unknown, OpenScreen>([
  ['raid', showRaids],
  ['faction', showOwnFaction],
  ['crates', showCrates],
]);

/** "campaignrewards/news/9", "campaignrewards/x/9/y/crates", or all of it in the parameters. */
export function openCampaign([, feature, id, , place]: string[], params: Record<string, unknown>): void {
  const campaign_id = id ?? params.campaign_id;
  const named = ['raid', 'news', 'battlepass'].includes(feature ?? '');
  const open = CAMPAIGNS.get(named ? feature : (place ?? params.feature)) ?? goHome;
  open(campaign_id ? { campaign_id } : {});
}

/** "rewards/x/5/y/crates", or all of it in the parameters. */
export function openReward([, , id, , place]: string[], params: Record<string, unknown>): void {
  const open = REWARDS.get(place || params.feature) ?? goHome;
  open({ reward_id: id || (params.campaignid ?? false) });
}
