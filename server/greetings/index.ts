import { answers, extendAnswers, type PlayerRequest } from '../answers';
import { offlineSummary } from '../fights/neighbours';
import { isRewardWaiting } from '../loot/daily-rewards';
import { createStore, type World } from '../world';
import { armRecord } from '../world/items';
import type { Player } from '../world/player';
import { addToRecord } from '../world/player';
import { refusal } from '../world/refusal';
import { asBundles, asCampaign, asPackage, FIRST_ITEMS, give, PACKAGES, PACKAGES_LEVEL, SAGAS, WELCOME } from './gifts';

const state = createStore((_player: Player) => ({ hasStarted: false, taken: new Set<string>() }));
// Told before the choice of a character.
addToRecord(({ extraFields }) => (extraFields.ftue_key === 'char_select' ? { login_ab_rewards: WELCOME } : {}));

const PACKAGE = 'package';
const GONE = 'This is not for you, or no longer there.';

/** The first home screen after a start brings one thing, and that again until it is taken. */
function greet(player: Player, world: World) {
  const { hasStarted, taken } = state(player);
  state(player).hasStarted = false;
  // Who is being taught has no eyes for it, and neighbours leave them their gold.
  if (!hasStarted || player.extraFields.ftue_key) return {};
  const offline_achievements = offlineSummary(player, world);
  // The home screen would show this in place of the reward, every day. The fights stand in the news, too.
  if (offline_achievements && !isRewardWaiting(player)) return { offline_achievements };
  if (player.level === PACKAGES_LEVEL && !taken.has(PACKAGE)) return { rewards: { response: choice() } };
  for (const [id, saga] of Object.entries(SAGAS)) {
    if (saga?.level === player.level && !taken.has(id)) return { campaign_rewards: asCampaign(id, saga) };
  }
  return {};
}

/** What a link to a screen promises is there, unless the player has it already. */
function promised({ player, text }: PlayerRequest) {
  const { taken } = state(player);
  const id = text('campaign_id');
  const saga = SAGAS[id];
  if (saga && player.level >= saga.level && !taken.has(id)) return { campaign_rewards: asCampaign(id, saga) };
  if (text('reward_id') !== PACKAGE || player.level < PACKAGES_LEVEL || taken.has(PACKAGE)) return {};
  return { rewards: { response: choice() } };
}

const choice = () => ({
  msg: 'The harbour has put something aside for you. Take one.',
  items: Object.fromEntries(Object.entries(PACKAGES).map(([id, gift = {}]) => [id, asPackage(gift)])),
});

/** Each once, and none before its time. */
function take(player: Player, id: string, level: number): boolean {
  const { taken } = state(player);
  if (player.level < level || taken.has(id)) return false;
  taken.add(id);
  return true;
}

function collect(player: Player, id: string, picked?: string) {
  const saga = SAGAS[id];
  const gifts = saga?.bundles.filter((_, index) => !saga.picks || picked === String(index + 1)) ?? [];
  if (!saga || !gifts.length || !take(player, id, saga.level)) return { result: false, message: GONE };
  for (const gift of gifts) give(player, gift);
  return { result: true, message: 'It is yours.', ...asBundles(gifts) };
}

export const greetings = [
  extendAnswers({
    'load_user/': ({ player }) => {
      state(player).hasStarted = true;
      return {};
    },
    'load_home_new/': (request) => ({ ...greet(request.player, request.world), ...promised(request) }),
    get_battle_pass_reward_data: promised,
    'get_crate_list/': promised,
    'load_bosses_new/': promised,
    'load_faction/': promised,
    'load_social_new/': promised,
    'load_sorted_faction_list/': promised,
  }),
  answers({
    get_npp_rewards: ({ player }) => {
      if (!take(player, 'first items', 1)) return {};
      give(player, { items: FIRST_ITEMS });
      return {
        npp_rewards: FIRST_ITEMS.map(armRecord),
      };
    },
    'collect_reward/:package': ({ player }, id) => {
      const gift = PACKAGES[id];
      if (!gift || !take(player, PACKAGE, PACKAGES_LEVEL)) return { response: refusal(GONE) };
      give(player, gift);
      return { response: { txn: true, msg: 'May it serve you well.', items: asPackage(gift) } };
    },
    'collect_campaign_reward/:campaign': ({ player }, id) => collect(player, id),
    'collect_campaign_reward/:campaign/:bundle': ({ player }, id, bundle) => collect(player, id, bundle),
  }),
].flat();
