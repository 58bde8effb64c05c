import type { SupportAnswer, SupportTicket } from '../../src/game/chat/inbox/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore, whenWelcomed } from '../world';
import { MINUTE, now } from '../world/clock';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';
import { schedule } from '../world/schedule';

/** The sender of support messages. No player has this id. */
const STAFF = { id: 1, name: 'Harbour Office', picture: `${PICTURES}people/anchor.png` };

const STAFF_MESSAGES = [
  'Welcome to the fjord! Somebody has handed in a left boot with your name on it. Is it yours?',
  'Thank you. We have asked the boot, and it remembers you. Anything else?',
  'We have written that down. The boot is on its way, and this matter is closed.',
];

const CLOSED = 0;
const WITH_STAFF = 1;
const WITH_PLAYER = 2;

interface SupportCase {
  id: number;
  state: number;
  since: number;
  messages: { by: Player | typeof STAFF; text: string; at: number }[];
  isUnread: boolean;
}

const casesOf = createStore((_player: Player): SupportCase[] => []);

/** Adds the next message of the staff. After the last one, the case is closed. */
function answer(supportCase: SupportCase): void {
  const text = STAFF_MESSAGES[supportCase.messages.filter(({ by }) => by === STAFF).length] ?? '';
  supportCase.messages.push({ by: STAFF, text, at: now() });
  supportCase.state = text === STAFF_MESSAGES.at(-1) ? CLOSED : WITH_PLAYER;
  supportCase.isUnread = true;
}

whenWelcomed((player) => {
  const supportCase = { id: player.id, state: WITH_PLAYER, since: now(), messages: [], isUnread: true };
  answer(supportCase);
  casesOf(player).push(supportCase);
});

export const unreadSupportCount = (player: Player): number => casesOf(player).filter(({ isUnread }) => isUnread).length;

addToRecord((player) => ({
  has_admin: casesOf(player).length > 0,
  admin_message_count: unreadSupportCount(player),
  pending_admin_message: unreadSupportCount(player) > 0,
}));

const ticket = (player: Player, { id, state, since, messages }: SupportCase): { data: SupportTicket } => ({
  data: {
    _id: id,
    state,
    start_ts: since,
    admin_id: STAFF.id,
    alias: player.name,
    messages: messages.map(({ by, text, at }) => ({ user: by.id, ts: at, msg: text, src: by.picture })),
  },
});

const tickets = (player: Player): SupportAnswer => ({
  msgs: casesOf(player).map((supportCase) => ticket(player, supportCase)),
  admin_data: { name: STAFF.name },
});

export const support = answers({
  'get_admin_messages/': ({ player }) => {
    for (const supportCase of casesOf(player)) supportCase.isUnread = false;
    return tickets(player);
  },
  send_supportpm_message: ({ player, text }) => {
    const supportCase = casesOf(player).find(({ id }) => id === Number(text('conv_id')));
    const words = text('message').trim();
    if (!supportCase || supportCase.state !== WITH_PLAYER)
      return refusal("We've got your message. Please wait for our answer first.");
    if (!words) return refusal('Write a message first.');
    supportCase.messages.push({ by: player, text: words, at: now() });
    supportCase.state = WITH_STAFF;
    schedule(player, MINUTE, () => answer(supportCase));
    return { txn: true, c_id: supportCase.id, ...tickets(player) };
  },
});
