import type { SupportAnswer, SupportTicket } from '../../src/game/chat/inbox/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore, whenWelcomed } from '../world';
import { MINUTE, now } from '../world/clock';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';
import { schedule } from '../world/schedule';

/** No player has this id. */
const STAFF = { id: 1, name: 'Harbour Office', picture: `${PICTURES}people/anchor.png` };

const SAID = [
  'Welcome to the fjord! Somebody has handed in a left boot with your name on it. Is it yours?',
  'Thank you. We have asked the boot, and it remembers you. Anything else?',
  'We have written that down. The boot is on its way, and this matter is closed.',
];

const CLOSED = 0;
const WITH_STAFF = 1;
const WITH_PLAYER = 2;

interface Matter {
  id: number;
  state: number;
  since: number;
  said: { by: Player | typeof STAFF; text: string; at: number }[];
  isUnread: boolean;
}

const matters = createStore((_player: Player): Matter[] => []);

/** Staff always write back, and have the last word. */
function answer(matter: Matter): void {
  const text = SAID[matter.said.filter(({ by }) => by === STAFF).length] ?? '';
  matter.said.push({ by: STAFF, text, at: now() });
  matter.state = text === SAID.at(-1) ? CLOSED : WITH_PLAYER;
  matter.isUnread = true;
}

whenWelcomed((player) => {
  const matter = { id: player.id, state: WITH_PLAYER, since: now(), said: [], isUnread: true };
  answer(matter);
  matters(player).push(matter);
});

export const unanswered = (player: Player): number => matters(player).filter(({ isUnread }) => isUnread).length;

addToRecord((player) => ({
  has_admin: matters(player).length > 0,
  admin_message_count: unanswered(player),
  pending_admin_message: unanswered(player) > 0,
}));

const ticket = (player: Player, { id, state, since, said }: Matter): { data: SupportTicket } => ({
  data: {
    _id: id,
    state,
    start_ts: since,
    admin_id: STAFF.id,
    alias: player.name,
    messages: said.map(({ by, text, at }) => ({ user: by.id, ts: at, msg: text, src: by.picture })),
  },
});

const tickets = (player: Player): SupportAnswer => ({
  msgs: matters(player).map((matter) => ticket(player, matter)),
  admin_data: { name: STAFF.name },
});

export const support = answers({
  'get_admin_messages/': ({ player }) => {
    for (const matter of matters(player)) matter.isUnread = false;
    return tickets(player);
  },
  send_supportpm_message: ({ player, text }) => {
    const matter = matters(player).find(({ id }) => id === Number(text('conv_id')));
    const words = text('message').trim();
    if (!matter || matter.state !== WITH_PLAYER) return refusal('The office has your letter already.');
    if (!words) return refusal('There is nothing on this parchment.');
    matter.said.push({ by: player, text: words, at: now() });
    matter.state = WITH_STAFF;
    schedule(player, MINUTE, () => answer(matter));
    return { txn: true, c_id: matter.id, ...tickets(player) };
  },
});
