import { createHash } from 'node:crypto';
import type { Conversation, InboxAnswer, InboxMessage, LetterKind } from '../../src/game/chat/inbox/answers';
import { answers, extendAnswers, type Route } from '../answers';
import { inviteCodeOf } from '../social/codes';
import { invitesOf } from '../social/invites';
import { type World, whenWelcomed } from '../world';
import { age, HOUR, now } from '../world/clock';
import { pickRandom } from '../world/luck';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';
import { schedule } from '../world/schedule';
import { whenVeteran } from '../world/veterans';
import {
  deleteLetter,
  type Letter,
  lettersBetween,
  lettersOf,
  markAsRead,
  mute,
  sendLetter,
  unreadCount,
} from './boxes';
import { support, unreadSupportCount } from './support';
import { FIRST_LETTERS, NEIGHBOUR_ANSWERS, REPLIES, readChoice } from './texts';

/** Seconds until a neighbour answers a letter. */
const ANSWER_SECONDS = 20;
/** Longest text in characters. */
const MAX_TEXT_LENGTH = 1000;

function record(player: Player, letter: Letter): InboxMessage {
  const { from, to, text, at } = letter;
  const other = from === player ? to : from;
  return {
    fu_id: from.id,
    tu_id: to.id,
    raw_ts: at,
    ts: age(at),
    msg: text,
    md5: createHash('md5').update(`${from.id} ${at} ${text}`).digest('hex'),
    fbsrc: from.picture,
    user: { profile: { name: other.name, src: other.picture } },
    ...(letter.invites && invitation(player, from)),
    ...linkIn(letter),
  };
}

function invitation(player: Player, from: Player) {
  const invite_code = inviteCodeOf(from);
  if (invitesOf(player).has(from)) return { invite_code };
  const isAlly = player.allies.has(from);
  const invite_not_available = isAlly ? `You and ${from.name} are allies now.` : 'This invitation has expired.';
  return { invite_code, invite_not_available };
}

/** If a letter contains its writer's invite address, the client shows a link to the writer. */
function linkIn({ from, text }: Letter): Partial<InboxMessage> {
  const { invite_url = '' } = from.record();
  if (!text.includes(invite_url)) return {};
  const path = `profile/view/${from.id}`;
  const parsed = { name: `${from.name} (Level ${from.level})`, path, invite_code: inviteCodeOf(from) };
  return { parsed, stripped: text === invite_url };
}

function inbox(player: Player, kind: LetterKind): InboxAnswer {
  const letters = lettersOf(player, kind).filter(({ to }) => to === player);
  markAsRead(player, letters);
  return { msgs: letters.map((letter) => record(player, letter)), ts: now(), fbsrc: player.picture };
}

function conversation({ players }: World, player: Player, id: string, kind: string): Conversation {
  const other = players.get(Number(id));
  if (!other) return refusal(UNKNOWN_PLAYER);
  const isPublic = kind === 'public';
  const letters = lettersBetween(player, other, isPublic ? 'public' : 'squad');
  markAsRead(player, letters);
  return {
    name: other.name,
    fu_id: other.id,
    raw_ts: letters.find(({ from }) => from === other)?.at ?? 0,
    msgs: letters.map((letter) => record(player, letter)),
    ts: now(),
    fbsrc: player.picture,
    ...(isPublic && { responses: REPLIES }),
  };
}

/** Sends a letter and returns it, or the reason why that isn't possible. */
function writeLetter({ players }: World, from: Player, id: string, kind: LetterKind, text: string): Letter | string {
  const to = players.get(Number(id));
  if (!to || to === from) return UNKNOWN_PLAYER;
  if (!text) return 'Write a message first.';
  if (text.length > MAX_TEXT_LENGTH) return `Your message can have up to ${MAX_TEXT_LENGTH} characters.`;
  if (to.isNeighbour)
    schedule(from, ANSWER_SECONDS, () => sendLetter({ from: to, to: from, kind, text: randomAnswer(kind) }));
  return sendLetter({ from, to, kind, text });
}

const UNKNOWN_PLAYER = "We couldn't find this player.";

function randomAnswer(kind: LetterKind): string {
  const texts = kind === 'public' ? Object.values(REPLIES).flatMap(Object.values<string>) : NEIGHBOUR_ANSWERS;
  return pickRandom(texts) ?? '';
}

const mail = answers({
  'get_clan_messages/': ({ player }) => inbox(player, 'squad'),
  'get_public_messages/': ({ player }) => ({ ...inbox(player, 'public'), responses: REPLIES }),
  'get_message_conversation/:player/:kind': ({ world, player }, id, kind) => conversation(world, player, id, kind),
  // The client uses this path when it comes from the other player's profile.
  'get_message_conversation/:player/:kind/:first': ({ world, player }, id, kind) =>
    conversation(world, player, id, kind),
  send_message: ({ world, player, text }) => {
    const kind = text('msg_type') === 'public' ? 'public' : 'squad';
    const words = text('message').trim();
    const sent = writeLetter(world, player, text('to_user_id'), kind, kind === 'public' ? readChoice(words) : words);
    if (typeof sent === 'string') return refusal(sent);
    return { txn: true, ...(kind === 'public' && { msgs: [record(player, sent)] }) };
  },
  'delete_message/:player/:time/:kind': ({ world, player }, id, time) => {
    const other = world.players.get(Number(id));
    if (other) deleteLetter(player, other, Number(time));
    return {};
  },
  'block_user_message/:player': ({ world, player }, id) => {
    const other = world.players.get(Number(id));
    if (other) mute(player, other);
    return {};
  },
});

const countsOf = (player: Player) => ({
  squad_message_count: unreadCount(player, 'squad'),
  public_message_count: unreadCount(player, 'public'),
});
addToRecord((player) => ({ notifications: countsOf(player) }));

/** Adds the number of unread messages to each answer. */
const withUnreadCount = (route: Route): Route => ({
  ...route,
  answer(request, ...ids) {
    const { player } = request;
    const answer = route.answer(request, ...ids);
    const counts = Object.values(countsOf(player)).reduce((sum, count) => sum + count, unreadSupportCount(player));
    return { ...answer, notifications: { message_count: counts } };
  },
});

const pollAnswers = extendAnswers({ 'get_polled_data/': () => ({}) });

export const letters = [mail, support, pollAnswers].flat().map(withUnreadCount);

// The invitations of new players already exist here, because their module is imported first.
whenWelcomed((player, { neighbours }) => {
  const [ally] = neighbours;
  const stranger = neighbours.at(-1);
  const at = now() - 2 * HOUR;
  if (stranger) sendLetter({ from: stranger, to: player, kind: 'public', text: readChoice('0,0:2,1'), at });
  if (ally) sendLetter({ from: ally, to: player, kind: 'squad', text: FIRST_LETTERS.ally, at });
  for (const from of invitesOf(player).keys()) {
    sendLetter({ from, to: player, kind: 'squad', text: FIRST_LETTERS.invitation, at: at + HOUR, invites: true });
  }
});

whenVeteran((player, { allies, strangers }) => {
  for (const [index, from] of allies.slice(0, 60).entries()) {
    const text = NEIGHBOUR_ANSWERS[index % NEIGHBOUR_ANSWERS.length] ?? '';
    sendLetter({ from, to: player, kind: 'squad', text, at: now() - (60 - index) * HOUR });
  }
  for (const [index, from] of strangers.entries()) {
    sendLetter({ from, to: player, kind: 'public', text: readChoice('0,1:1,3:2,0'), at: now() - index * HOUR });
  }
});
