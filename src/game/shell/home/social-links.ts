import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { header, inlineCard } from '../../application/navigation/screens';
import { askInBackground } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { SocialIncentive, SocialNetwork } from './answers';

const NETWORKS = [
  { platform: 'instagram', label: 'home.follow', icon: 'icon-instagram' },
  { platform: 'facebook', label: 'home.like_us', icon: 'icon-facebook' },
  { platform: 'youtube', label: 'home.subscribe', icon: 'icon-youtube' },
  { platform: 'twitter', label: 'home.follow', icon: 'icon-twitter' },
] as const;

/** Flag that disables links into the game, so that players who return from the network see their reward first. */
const DEEP_LINKS_DISABLED = 'disable_deeplinks';

export function renderSocialLinks(view: ZEPView, incentive?: SocialIncentive | null): Markup {
  const links = NETWORKS.flatMap(({ platform, label, icon }) => {
    const offer = incentive?.[platform];
    if (!offer) return [];
    const redeemed = flagIn(offer.redeemed) ?? false;
    const text = redeemed ? view.framework.config(`${platform}_tag`) : view.getText(label);
    return { ...offer, redeemed, platform, icon, text };
  });
  return view.markup('social_incentive_template', 'home', { links });
}

/** Opens the game's page on the network. The first visit earns a reward. */
export function openNetworkPage(view: ZEPView, network: SocialNetwork, redeemed: boolean): void {
  const { framework } = view;
  if (!redeemed) redeem(view, network);
  framework.openWebPage(framework.config(`${network}_url`));
}

async function redeem(view: ZEPView, network: SocialNetwork): Promise<void> {
  const { framework } = view;
  framework.setFlag(DEEP_LINKS_DISABLED);
  const options = { req_id: 'HomeView.socialPageClick' };
  const answer = await askInBackground(`redeem_social_reward/${network}`, options);
  const { social_incentive, redeem_result } = answer ?? {};
  if (social_incentive) $('#home_social_links_container').html(renderSocialLinks(view, social_incentive));
  if (redeem_result && flagIn(redeem_result.result)) {
    // The card enables links again when it is closed.
    inlineCard().render('social_incentive_reward', { social_platform: network, fp: redeem_result.rewards?.fp });
  } else enableDeepLinks();
  // The answer got lost, but the player may have received the reward.
  if (!answer) header().update({});
}

export const enableDeepLinks = (): void => OrrinMobile.framework.deleteItem(DEEP_LINKS_DISABLED);
