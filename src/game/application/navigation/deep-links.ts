import { ZEPLanguage } from '../../plugins';
import type { Orrin } from '../orrin';
import { player } from '../session/player';
import { Router } from './router';

/** Links that open the game. They are followed once the home screen is visible. */
export const deepLinks = {
  /** Stores the link that opened the app until `checkDeepLink` reads it. */
  setOpenUrlHandler(this: Orrin): void {
    const { framework } = this;
    window.handleOpenURL = (url, data) => {
      if (data) framework.writeObject('open_url_data', data);
      // The stored data belongs to an earlier link.
      else if (framework.getString('open_url') !== url) framework.deleteItem('open_url_data');
      framework.writeString('open_url', url);
    };
  },

  checkDeepLink(this: Orrin): void {
    const { framework } = this;
    if (!window.hasBootedAppHome || window.isAppBackgrounded || !player().isSignedIn()) return;
    if (player().isInFtue()) {
      // Don't interrupt the tutorial. The link stays in the storage until the player returns to the game after the last
      // lesson.
      framework.clearDeepLink();
      return;
    }
    framework.checkDeepLink();
    if (this.deepLinkExists()) this.followDeepLink();
  },

  deepLinkExists(this: Orrin): boolean {
    return this.framework.getDeepLinkArray() !== false;
  },

  followDeepLink(this: Orrin): void {
    const { framework } = this;
    const path = framework.getDeepLinkArray() || [];
    const params = framework.getDeepLinkParams() || {};
    const [type] = path;
    if (type) {
      const { server, t_1, t_2 } = params;
      const tracking = t_1 && t_2 ? `${t_1}-${t_2}` : 'none';
      if (server && !fits(this, server)) {
        refuse(this, String(server));
        this.logAnalyticsEvent('deeplink_blocked', { type, tracking });
      } else if (!framework.isFlagSet('disable_deeplinks')) {
        Router.redirectWithArray(path, params);
        this.logAnalyticsEvent('deeplink_redirect', { type, tracking });
      }
    }
    // Requests include the link's parameters until it is cleared.
    framework.clearDeepLink();
  },
};

/** Returns whether the link is for the player's game server: players of the social network have their own. */
const fits = ({ framework }: Orrin, server: unknown): boolean =>
  (server === 'server_1') === (framework.getNetwork() === 'fb');

function refuse({ framework }: Orrin, server: string): void {
  const text = ZEPLanguage.fetch('application.link_for_other_server').replace('%server%', () => server.toUpperCase());
  const card = framework.getPersistentView('inline_card', 'InlineCardView');
  if (card) card.render('modal', text);
}
