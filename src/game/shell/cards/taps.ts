import { page, platform } from '../../../platform';
import { load } from '../../application';
import { now } from '../../application/formatting/clock';
import * as screens from '../../application/navigation/screens';
import type { CardView } from './card-view';

// Tap handlers of the cards' buttons.

export function exitApp(card: CardView): void {
  card.framework.log('CardView :: Exiting App');
  card.dismissCardNoRedir();
  platform.app?.exit();
}

export function closeConnectionCard(): void {
  page.reload();
}

// --- updates

export function dismissUpgradeCard(card: CardView): void {
  card.dismissCardNoRedir();
  card.unlock();
}

/** Opens the app store and closes the card. */
export function openItunes(card: CardView): void {
  openStore(card);
  dismissUpgradeCard(card);
}

/** Opens the app store. The card stays open, in case the player returns without the update. */
export function openUpdateUrlForceUpdate(card: CardView): void {
  openStore(card);
  card.unlock();
}

function openStore({ framework }: CardView): void {
  framework.openWebPage(framework.config('appstore_url')[framework.currentTarget()]);
}

// --- the offer to install the app

/** Closes the card, and stores when the home screen may offer the app again. */
export function dismissIoSCard(card: CardView): void {
  const { framework } = card;
  const count = (framework.getInteger('apple_native_install_count') || 0) + 1;
  const next = now() + framework.config('app_install_prompt_interval');
  framework.writeString('apple_native_install_count', String(count));
  framework.writeString('apple_native_install_ts', String(next));
  card.dismissCardNoRedir();
}

// --- buttons that open a screen

export function armItem(card: CardView): void {
  card.dismissCardNoRedir();
  screens.profile().goToArming();
}

/** Opens the profile with the player's stats from the sister game. */
export function goToProfile(card: CardView): void {
  card.dismissCardNoRedir();
  load('load_profile_view/profile', (answer) => {
    const profile = screens.profile();
    profile.loadProfile(answer);
    profile.spawnOGModal();
  });
}
