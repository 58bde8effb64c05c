import { createStore } from '../world';
import { MINUTE, now } from '../world/clock';
import type { Player } from '../world/player';

/** No letter is ever sent. It counts as read after a while. */
const READING = MINUTE;
const letters = createStore((_player: Player) => ({ sentAt: Number.NEGATIVE_INFINITY }));

/** With it players would confirm that the e-mail is theirs, and guests choose a password. */
export function sendLetter(player: Player): void {
  letters(player).sentAt = now();
}

export const wasSentLetter = (player: Player): boolean => letters(player).sentAt > 0;
export const isLetterUnread = (player: Player): boolean => now() - letters(player).sentAt < READING;
