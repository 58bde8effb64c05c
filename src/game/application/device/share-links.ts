import type { Orrin } from '../orrin';
import { player } from '../session/player';

const REFERRAL_TAG_KEY = 'referral_tag';

/** Links that players share to invite others. */
export const shareLinks = {
  /** Returns a link to share. It also adds the common parameters to the given ones. */
  getGameShareUrl(this: Orrin, path: string, params: Record<string, string | number> = {}): string {
    const { applink } = this.framework.config('appstore_url');
    if (!applink || typeof path !== 'string') return '';
    // Other players can only follow the link if they play on the same game server.
    params.server = this.framework.getNetwork() === 'fb' ? 'server_1' : 'server_2';
    params.t_1 ??= 'ref';
    const link = `${applink}/${path}`;
    const query = Object.entries(params).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
    return `${link}${link.includes('?') ? '&' : '?'}${query.join('&')}`;
  },

  getReferralUrl(this: Orrin): string {
    const { framework } = this;
    const link = framework.config('referral_url');
    const { referral_url, user_id } = player().attributes;
    if (!user_id) return link;
    const network = framework.getNetwork() === 'fb' ? 'fb' : 'ms';
    return referral_url || `${link}?tag=${network}${user_id}`;
  },

  setReferralTag(this: Orrin, tag: string): void {
    this.framework.writeString(REFERRAL_TAG_KEY, tag);
  },

  getReferralTag(this: Orrin): string | false {
    return this.framework.getString(REFERRAL_TAG_KEY);
  },
};
