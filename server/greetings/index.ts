import { answers, extendAnswers, type PlayerRequest } from '../answers';
import { offlineSummary } from '../fights/neighbours';
import { isRewardWaiting } from '../loot/daily-rewards';
import { createStore, type World } from '../world';
import { armRecord } from '../world/items';
import type { Player } from '../world/player';
import { addToRecord } from '../world/player';
import { refusal } from '../world/refusal';
import {
  asBundles,
  asCampaign,
  asPackage,
  CAMPAIGNS,
  FIRST_ITEMS,
  give,
  PACKAGES,
  PACKAGES_LEVEL,
  WELCOME,
} from './gifts';

const state = createStore((_player: Player) => ({ hasStarted: false, taken: new Set<string>() }));
// The welcome gift is shown before players choose their character.
addToRecord(({ extraFields }) => (extraFields.ftue_key === 'char_select' ? { login_ab_rewards: WELCOME } : {}));

const PACKAGE = 'package';
const UNAVAILABLE = 'This reward is no longer available.';

/**
 * Returns the greeting for the first home screen after a start. A gift that isn't collected comes back at the next start,
 * as long as the player stays on its level.
 */
function greetingFor(player: Player, world: World) {
  const { hasStarted, taken } = state(player);
  state(player).hasStarted = false;
  // Don't disturb the tutorial.
  if (!hasStarted || player.extraFields.ftue_key) return {};
  const offline_achievements = offlineSummary(player, world);
  // The client shows this summary in place of the daily reward, so leave it out while a reward is waiting. The fights
  // are also in the news.
  if (offline_achievements && !isRewardWaiting(player)) return { offline_achievements };
  if (player.level === PACKAGES_LEVEL && !taken.has(PACKAGE)) return { rewards: { response: packageChoice() } };
  for (const [id, campaign] of Object.entries(CAMPAIGNS)) {
    if (campaign?.level === player.level && !taken.has(id)) return { campaign_rewards: asCampaign(id, campaign) };
  }
  return {};
}

/** Returns the reward that a link to a screen has promised, unless the player has already collected it. */
function promisedReward({ player, text }: PlayerRequest) {
  const { taken } = state(player);
  const id = text('campaign_id');
  const campaign = CAMPAIGNS[id];
  if (campaign && player.level >= campaign.level && !taken.has(id))
    return { campaign_rewards: asCampaign(id, campaign) };
  if (text('reward_id') !== PACKAGE || player.level < PACKAGES_LEVEL || taken.has(PACKAGE)) return {};
  return { rewards: { response: packageChoice() } };
}

const packageChoice = () => ({
  msg: 'The harbour has a gift for you. Choose one!',
  items: Object.fromEntries(Object.entries(PACKAGES).map(([id, gift = {}]) => [id, asPackage(gift)])),
});

/** Marks a gift as taken. Returns false if the player already has it or is below its level. */
function take(player: Player, id: string, level: number): boolean {
  const { taken } = state(player);
  if (player.level < level || taken.has(id)) return false;
  taken.add(id);
  return true;
}

function collect(player: Player, id: string, picked?: string) {
  const campaign = CAMPAIGNS[id];
  const gifts = campaign?.bundles.filter((_, index) => !campaign.picks || picked === String(index + 1)) ?? [];
  if (!campaign || !gifts.length || !take(player, id, campaign.level)) return { result: false, message: UNAVAILABLE };
  for (const gift of gifts) give(player, gift);
  return { result: true, message: 'Enjoy your reward!', ...asBundles(gifts) };
}

export const greetings = [
  extendAnswers({
    'load_user/': ({ player }) => {
      state(player).hasStarted = true;
      return {};
    },
    'load_home_new/': (request) => ({ ...greetingFor(request.player, request.world), ...promisedReward(request) }),
    get_battle_pass_reward_data: promisedReward,
    'get_crate_list/': promisedReward,
    'load_bosses_new/': promisedReward,
    'load_faction/': promisedReward,
    'load_social_new/': promisedReward,
    'load_sorted_faction_list/': promisedReward,
  }),
  answers({
    get_npp_rewards: ({ player }) => {
      // The client asks again if it hasn't received the answer. The player then sees the items, but gets no others.
      if (take(player, 'first items', 1)) give(player, { items: FIRST_ITEMS });
      return { npp_rewards: FIRST_ITEMS.map(armRecord) };
    },
    'collect_reward/:package': ({ player }, id) => {
      const gift = PACKAGES[id];
      if (!gift || !take(player, PACKAGE, PACKAGES_LEVEL)) return { response: refusal(UNAVAILABLE) };
      give(player, gift);
      return { response: { txn: true, msg: 'May it serve you well.', items: asPackage(gift) } };
    },
    'collect_campaign_reward/:campaign': ({ player }, id) => collect(player, id),
    'collect_campaign_reward/:campaign/:bundle': ({ player }, id, bundle) => collect(player, id, bundle),
  }),
].flat();
