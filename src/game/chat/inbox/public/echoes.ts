// Local copies ("echoes") of public letters that wait for an answer. The server's inbox doesn't list them, so the device
// stores the last one to each player.
import { OrrinMobile, player } from '../../../application';
import { ZEPLanguage } from '../../../plugins';
import type { Addressee } from '../../chat-view';
import type { InboxMessage } from '../answers';
import { isOwn } from '../letter';
import { buildPublicMessageString, type CannedReplyTable } from './replies';

const STORED_AS = 'public_msgs';

/** `msg` holds the ids of the chosen replies: "0,2:1,0". */
type PublicEcho = InboxMessage & { msg: string; public: true };
type PublicEchoes = Record<string, PublicEcho>;

const storedEchoes = (): PublicEchoes => OrrinMobile.framework.getObject<PublicEchoes>(STORED_AS) || {};

export function saveEcho({ u_id, name }: Addressee, msg: string): void {
  const { u_id: fu_id = 0, src } = player().attributes;
  const raw_ts = Math.floor(Date.now() / 1000);
  const echo: PublicEcho = {
    tu_id: u_id,
    fu_id,
    fbsrc: src,
    raw_ts,
    ts: OrrinMobile.formatTime(raw_ts),
    public: true,
    user: { profile: { name: `${name} (${ZEPLanguage.fetch('message_view.awaiting_reply')} )` } },
    msg,
  };
  OrrinMobile.framework.writeObject(STORED_AS, { ...storedEchoes(), [u_id]: echo });
}

export function deleteEcho(u_id: number | string): void {
  const { [u_id]: _gone, ...others } = storedEchoes();
  OrrinMobile.framework.writeObject(STORED_AS, others);
}

/** Adds the player's echoes to the inbox, sorted by time. Players who have written back need no echo. */
export function withEchoes(letters: InboxMessage[], replies: CannedReplyTable): InboxMessage[] {
  const writers = letters.map(({ fu_id }) => String(fu_id));
  const waiting = Object.entries(storedEchoes()).filter(([id, echo]) => isOwn(echo) && !writers.includes(id));
  if (!waiting.length) return letters;
  const echoes = waiting.map(([, echo]) => ({
    ...echo,
    user: { profile: { name: recipientOf(echo) } },
    msg: buildPublicMessageString(echo.msg, replies),
    ts: OrrinMobile.formatTime(echo.raw_ts),
    is_local: true as const,
  }));
  return [...letters, ...echoes].sort((one, other) => Number(other.raw_ts) - Number(one.raw_ts));
}

/** Returns the receiver's name, without the note that the letter is awaiting a reply. */
function recipientOf({ user }: PublicEcho): string {
  const name = user?.profile?.name ?? '';
  return name.slice(0, name.lastIndexOf(' ('));
}
