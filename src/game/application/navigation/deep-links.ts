import { ZEPLanguage } from '../../plugins';
import type { Orrin } from '../orrin';
import { player } from '../session/player';
import { Router } from './router';

/** Links that open the game, followed once the home screen is up. */
export const deepLinks = {
  /** The link waits in the storage until somebody checks for one. */
  setOpenUrlHandler(this: Orrin): void {
    const { framework } = this;
    window.handleOpenURL = (url, data) => {
      if (data) framework.writeObject('open_url_data', data);
      // What came with an earlier link doesn't belong to this one.
      else if (framework.getString('open_url') !== url) framework.deleteItem('open_url_data');
      framework.writeString('open_url', url);
    };
  },

  checkDeepLink(this: Orrin): void {
    const { framework } = this;
    if (!window.hasBootedAppHome || window.isAppBackgrounded || !player().isSignedIn()) return;
    if (player().isInFtue()) {
      // It would lead beginners away from their lesson. It stays in the storage until they come back after the last one.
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
    // From here on requests carry its fields no more.
    framework.clearDeepLink();
  },
};

/** Players of the social network have a game server of their own. */
const fits = ({ framework }: Orrin, server: unknown): boolean =>
  (server === 'server_1') === (framework.getNetwork() === 'fb');

function refuse({ framework }: Orrin, server: string): void {
  const text = ZEPLanguage.fetch('application.link_for_other_server').replace('%server%', () => server.toUpperCase());
  const card = framework.getPersistentView('inline_card', 'InlineCardView');
  if (card) card.render('modal', text);
}
