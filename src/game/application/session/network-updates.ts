import { askInBackground } from '../../views/requests';
import type { NetworkUpdatesAnswer } from '../answers';
import { definedFields } from '../defined-fields';
import { showCard } from '../navigation/show-card';
import type { Orrin } from '../orrin';
import { player } from './player';

/** Rewards that the server checks for, each with the flag that is set once the check is complete. */
const CHECKS = {
  check_incentivized: 'incentivised_download_sep_17',
  check_sister_game: 'sister_game_reward_card',
} as const;

/** The requests that follow an answer with `network_updates`. */
export const networkUpdates = {
  async doNetworkUpdates(this: Orrin): Promise<void> {
    const { framework } = this;
    try {
      const data = definedFields({
        advertisingId: framework.plugin('ZEPAttribution', 'getAdvertisingId'),
        check_incentivized: !framework.config('disable_native_download') && checkFlagOf(this, 'check_incentivized'),
        check_sister_game: checkFlagOf(this, 'check_sister_game'),
      });
      const answer = await askInBackground('mobile_network_updates', { dont_track: true, data });
      if (!answer?.response) return;
      applyUpdates(this, answer.response);
      if (player().isInFtue()) return;
      await askInBackground('cache_friend_list', { dont_track: true });
    } catch (error) {
      framework.log(`OrrinMobile :: Mobile Network Updates failed ${String(error)}`);
    }
  },
};

/** Returns 1 to request a check, or false if it is complete. */
const checkFlagOf = ({ framework }: Orrin, check: keyof typeof CHECKS) => !framework.isFlagSet(CHECKS[check]) && 1;

function applyUpdates(orrin: Orrin, response: NonNullable<NetworkUpdatesAnswer['response']>): void {
  const { framework } = orrin;
  const { referral_url, t1t2_custom_dimension = '', app_t1t2_custom_dimension = '' } = response;
  if (referral_url !== undefined) player().set({ referral_url });
  orrin.setAnalyticsUserProperty('t1t2_user', t1t2_custom_dimension);
  orrin.setAnalyticsUserProperty('t1t2_app', app_t1t2_custom_dimension);
  for (const check of ['check_incentivized', 'check_sister_game'] as const) {
    const result = response[`${check}_result`];
    if (result?.txn === true) showCard('incentivised_install', result);
    if (result?.checked === true) framework.setFlag(CHECKS[check]);
  }
}
