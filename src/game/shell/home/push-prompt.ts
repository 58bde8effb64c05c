import { OrrinMobile } from '../../application';
import { now } from '../../application/formatting/clock';
import { inlineCard } from '../../application/navigation/screens';

/** Whether iOS can still ask the player to allow push messages. It asks only once, so a card of ours asks first. */
export async function isPushUndecided(): Promise<boolean> {
  const { framework } = OrrinMobile;
  if (framework.currentTarget() !== 'ios') return false;
  const status = framework.qPlugin('ZEPFirebaseMessaging', 'checkPushNotifsIosStatus');
  return (await status.catch(() => undefined)) === 'notDetermined';
}

/** Whether enough time has passed since the player last answered "Maybe Later". The second time makes it longer. */
export function shouldDisplayPushNotifPrePrompt(): boolean {
  const { framework } = OrrinMobile;
  if (framework.currentTarget() !== 'ios') return false;
  const { first_tier, second_tier } = framework.config('push_notif_preprompt_timeouts').ios;
  const wait = framework.getCounterValue('ios_push_notif_preprompt_dismissals') > 1 ? second_tier : first_tier;
  return now() - (framework.getInteger('time_of_last_ios_push_notif_preprompt_dismissal') || 0) >= wait;
}

export const askForPush = (): void => inlineCard().render('native_notif_preprompt_modal', undefined, true);
