import { OrrinMobile } from '../../application';
import type { ZEPView } from '../../views/zep-view';

/** Lets the player share an invitation link through another app. */
export function inviteFriends(view: ZEPView, location: string): void {
  OrrinMobile.logAnalyticsEvent('invite_friends_share', { location });
  const url = OrrinMobile.getReferralUrl();
  const subject = view.getText('invite.email_subject');
  view.framework.plugin('ZEPShare', 'share', [{ url, subject, message: view.getText('invite.email_body') }]);
}
