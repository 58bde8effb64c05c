import { OrrinMobile } from '../../application';
import { now } from '../../application/formatting/clock';

const DAY = 86_400;
/** Invitations that a player can send in a day before suggestions stop. */
const MAX_DAILY_INVITES = 40;

/** Returns the storage key. Each sign-in network has its own. */
const keyOf = (): string => `${OrrinMobile.framework.getNetwork()}_user_invite_limits`;

const timesIn = (record: unknown): number[] | undefined => {
  const { invites } = (record || {}) as { invites?: unknown };
  return Array.isArray(invites) ? invites : undefined;
};

/** Returns whether the daily limit has been passed. Also deletes invitations that are older than a day. */
export function hasHitSentInviteLimit(): boolean {
  const { framework } = OrrinMobile;
  const times = timesIn(framework.getObject(keyOf()));
  if (!times) return false;
  const invites = times.filter((time) => time >= now() - DAY);
  if (invites.length > MAX_DAILY_INVITES) return true;
  if (invites.length) framework.writeObject(keyOf(), { invites });
  else framework.deleteItem(keyOf());
  return false;
}

export function countInvite(): void {
  const { framework } = OrrinMobile;
  const times = timesIn(framework.getObject(keyOf())) ?? [];
  framework.writeObject(keyOf(), { invites: [...times, now()] });
}
