import type { CollectAnswer } from '../../src/game/battle-pass/answers';
import { answers, extendAnswers } from '../answers';
import { difference } from '../shop/items';
import { SEASON, secondsLeftIn } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { battlePassRecord, challengeRecords, SEASON_NAME, summary } from './records';
import { collect, unlock } from './rules';

const onOtherScreens = extendAnswers({
  'load_home_new/': ({ player }) => ({ battle_pass: summary(player) }),
  'get_carousel_data/': () => ({
    promo: [{ class_id: 'battle_pass_banner', order: 20 }],
    battle_pass: { time: secondsLeftIn(SEASON), custom: { event_info: SEASON_NAME } },
  }),
  'load_offers_new/': ({ player }) => ({ battle_pass: battlePassRecord(player) }),
});

const screen = answers({
  get_battle_pass_reward_data: ({ player }) => battlePassRecord(player),
  get_battle_pass_challenge_data: ({ player }) => ({
    ...battlePassRecord(player),
    challenge_data: challengeRecords(player),
  }),
  'collect_battle_pass_tier/:tier/:premium': ({ player }, tier, premium) =>
    collectAnswer(player, Number(tier), premium === '1'),
  'unlock_battle_pass_tier/:tier': ({ player }, tier) => unlock(player, Number(tier)),
});

export const battlePass = [...onOtherScreens, ...screen];

function collectAnswer(player: Player, tier: number, is_premium: boolean): CollectAnswer {
  const reward = collect(player, tier, is_premium ? 'premium' : 'regular');
  if (typeof reward === 'string') return refusal(reward);
  const { title, pictures: images, item } = reward;
  const strength = item && difference(player, item);
  return {
    ...battlePassRecord(player),
    collected_tier: { title, images, is_premium, is_inv_item: !!item, ...strength },
  };
}
