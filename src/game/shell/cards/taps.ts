import { page, platform } from '../../../platform';
import { load } from '../../application';
import { now } from '../../application/formatting/clock';
import * as screens from '../../application/navigation/screens';
import type { CardView } from './card-view';

// What the buttons of the cards do.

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

/** To the store, where the game is installed and updated. */
export function openItunes(card: CardView): void {
  openStore(card);
  dismissUpgradeCard(card);
}

/** The card stays, for who comes back without the update. */
export function openUpdateUrlForceUpdate(card: CardView): void {
  openStore(card);
  card.unlock();
}

function openStore({ framework }: CardView): void {
  framework.openWebPage(framework.config('appstore_url')[framework.currentTarget()]);
}

// --- the app for web players

/** The home screen asks again some days later, a few times. */
export function dismissIoSCard(card: CardView): void {
  const { framework } = card;
  const count = (framework.getInteger('apple_native_install_count') || 0) + 1;
  const next = now() + framework.config('app_install_prompt_interval');
  framework.writeString('apple_native_install_count', String(count));
  framework.writeString('apple_native_install_ts', String(next));
  card.dismissCardNoRedir();
}

// --- ways into the game

export function armItem(card: CardView): void {
  card.dismissCardNoRedir();
  screens.profile().goToArming();
}

/** To what the player has earned in the sister game. */
export function goToProfile(card: CardView): void {
  card.dismissCardNoRedir();
  load('load_profile_view/profile', (answer) => {
    const profile = screens.profile();
    profile.loadProfile(answer);
    profile.spawnOGModal();
  });
}
