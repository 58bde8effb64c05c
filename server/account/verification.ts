import { createStore } from '../world';
import { MINUTE, now } from '../world/clock';
import type { Player } from '../world/player';

/** Seconds until an address counts as verified. This server doesn't send any e-mails. */
const VERIFICATION_SECONDS = MINUTE;
const verifications = createStore((_player: Player) => ({ sentAt: Number.NEGATIVE_INFINITY }));

/** Pretends to send the e-mail with which players verify their address and guests choose a password. */
export function sendVerification(player: Player): void {
  verifications(player).sentAt = now();
}

export const wasVerificationSent = (player: Player): boolean => verifications(player).sentAt > 0;
export const isVerificationPending = (player: Player): boolean =>
  now() - verifications(player).sentAt < VERIFICATION_SECONDS;
