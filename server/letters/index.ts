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
import { between, type Letter, lettersOf, mute, read, sendLetter, throwAway, unread } from './boxes';
import { support, unanswered } from './support';
import { ANSWERS, FIRST, REPLIES, readChoice } from './words';

/** Seconds that a neighbour takes to find something to write with. */
const THOUGHT = 20;
/** Letters. */
const LONGEST = 1000;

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

const invitation = (player: Player, from: Player) =>
  invitesOf(player).has(from)
    ? { invite_code: inviteCodeOf(from) }
    : { invite_code: inviteCodeOf(from), invite_not_available: 'This invitation is gone.' };

/** Whose invite address stands in a letter is found by it. */
function linkIn({ from, text }: Letter): Partial<InboxMessage> {
  const { invite_url = '' } = from.record();
  if (!text.includes(invite_url)) return {};
  const path = `profile/view/${from.id}`;
  const parsed = { name: `${from.name} (Level ${from.level})`, path, invite_code: inviteCodeOf(from) };
  return { parsed, stripped: text === invite_url };
}

function inbox(player: Player, kind: LetterKind): InboxAnswer {
  const letters = lettersOf(player, kind).filter(({ to }) => to === player);
  read(player, letters);
  return { msgs: letters.map((letter) => record(player, letter)), ts: now(), fbsrc: player.picture };
}

function conversation({ players }: World, player: Player, id: string, kind: string): Conversation {
  const other = players.get(Number(id));
  if (!other) return refusal(NOBODY);
  const isPublic = kind === 'public';
  const letters = between(player, other, isPublic ? 'public' : 'squad');
  read(player, letters);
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

/** Says why not, if so. */
function write({ players }: World, from: Player, id: string, kind: LetterKind, text: string): Letter | string {
  const to = players.get(Number(id));
  if (!to || to === from) return NOBODY;
  if (!text) return 'There is nothing on this parchment.';
  if (text.length > LONGEST) return `No raven carries more than ${LONGEST} letters.`;
  if (to.isNeighbour) schedule(from, THOUGHT, () => sendLetter({ from: to, to: from, kind, text: answerIn(kind) }));
  return sendLetter({ from, to, kind, text });
}

const NOBODY = 'Nobody here answers to that name.';

function answerIn(kind: LetterKind): string {
  const texts = kind === 'public' ? Object.values(REPLIES).flatMap(Object.values<string>) : ANSWERS;
  return pickRandom(texts) ?? '';
}

const mail = answers({
  'get_clan_messages/': ({ player }) => inbox(player, 'squad'),
  'get_public_messages/': ({ player }) => ({ ...inbox(player, 'public'), responses: REPLIES }),
  'get_message_conversation/:player/:kind': ({ world, player }, id, kind) => conversation(world, player, id, kind),
  // To somebody whose profile is open.
  'get_message_conversation/:player/:kind/:first': ({ world, player }, id, kind) =>
    conversation(world, player, id, kind),
  send_message: ({ world, player, text }) => {
    const kind = text('msg_type') === 'public' ? 'public' : 'squad';
    const words = text('message').trim();
    const sent = write(world, player, text('to_user_id'), kind, kind === 'public' ? readChoice(words) : words);
    if (typeof sent === 'string') return refusal(sent);
    return { txn: true, ...(kind === 'public' && { msgs: [record(player, sent)] }) };
  },
  'delete_message/:player/:time/:kind': ({ world, player }, id, time) => {
    const other = world.players.get(Number(id));
    if (other) throwAway(player, other, Number(time));
    return {};
  },
  'block_user_message/:player': ({ world, player }, id) => {
    const other = world.players.get(Number(id));
    if (other) mute(player, other);
    return {};
  },
});

const countsOf = (player: Player) => ({
  squad_message_count: unread(player, 'squad'),
  public_message_count: unread(player, 'public'),
});
addToRecord((player) => ({ notifications: countsOf(player) }));

/** Every answer says what waits for the player after it. */
const counted = (route: Route): Route => ({
  ...route,
  answer(request, ...ids) {
    const { player } = request;
    const answer = route.answer(request, ...ids);
    const counts = Object.values(countsOf(player)).reduce((sum, count) => sum + count, unanswered(player));
    return { ...answer, notifications: { message_count: counts } };
  },
});

const polls = extendAnswers({ 'get_polled_data/': () => ({}) });

export const letters = [mail, support, polls].flat().map(counted);

// After the neighbours' invitations, which come when this is imported.
whenWelcomed((player, { neighbours }) => {
  const [ally] = neighbours;
  const stranger = neighbours.at(-1);
  const at = now() - 2 * HOUR;
  if (stranger) sendLetter({ from: stranger, to: player, kind: 'public', text: readChoice('0,0:2,1'), at });
  if (ally) sendLetter({ from: ally, to: player, kind: 'squad', text: FIRST.ally, at });
  for (const from of invitesOf(player).keys()) {
    sendLetter({ from, to: player, kind: 'squad', text: FIRST.invitation, at: at + HOUR, invites: true });
  }
});

whenVeteran((player, { allies, strangers }) => {
  for (const [index, from] of allies.slice(0, 60).entries()) {
    const text = ANSWERS[index % ANSWERS.length] ?? '';
    sendLetter({ from, to: player, kind: 'squad', text, at: now() - (60 - index) * HOUR });
  }
  for (const [index, from] of strangers.entries()) {
    sendLetter({ from, to: player, kind: 'public', text: readChoice('0,1:1,3:2,0'), at: now() - index * HOUR });
  }
});
