import { OrrinMobile } from '../../application';
import { now } from '../../application/words/clock';

const DAY = 86_400;
/** In a day. One more, and nobody else is suggested. */
const MOST = 40;

/** Each sign-in network has a record of its own. */
const keyOf = (): string => `${OrrinMobile.framework.getNetwork()}_user_invite_limits`;

const timesIn = (record: unknown): number[] | undefined => {
  const { invites } = (record || {}) as { invites?: unknown };
  return Array.isArray(invites) ? invites : undefined;
};

/** Also forgets what is older than a day. */
export function hasHitSentInviteLimit(): boolean {
  const { framework } = OrrinMobile;
  const times = timesIn(framework.getObject(keyOf()));
  if (!times) return false;
  const invites = times.filter((time) => time >= now() - DAY);
  if (invites.length > MOST) return true;
  if (invites.length) framework.writeObject(keyOf(), { invites });
  else framework.deleteItem(keyOf());
  return false;
}

export function countInvite(): void {
  const { framework } = OrrinMobile;
  const times = timesIn(framework.getObject(keyOf())) ?? [];
  framework.writeObject(keyOf(), { invites: [...times, now()] });
}
