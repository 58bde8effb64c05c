import { createStore, type World } from '../world';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import type { ChatConnection } from './connection';
import { groupsIn } from './groups/group';
import { EARLIER_MESSAGES, MESSAGE_INTERVAL, NEIGHBOUR_ANSWERS, WORLD_MESSAGES } from './neighbour-messages';
import { addMessage, type RoomId } from './rooms';

/** Seconds until a neighbour answers a message. */
const ANSWER_SECONDS = 2;

const neighbourChats = createStore((_world: World) => ({
  listeners: new Set<ChatConnection>(),
  sentCount: EARLIER_MESSAGES,
  timer: undefined as NodeJS.Timeout | undefined,
}));

/** Lets neighbours chat while at least one player is connected. */
export function startNeighbourChat(connection: ChatConnection, world: World): void {
  const talk = neighbourChats(world);
  talk.listeners.add(connection);
  talk.timer ??= setInterval(() => {
    const [name, text] = WORLD_MESSAGES[talk.sentCount++ % WORLD_MESSAGES.length] ?? [];
    const by = world.neighbours.find((neighbour) => neighbour.name === name);
    if (by && text) connection.nsp.to('world').emit('chat', addMessage(world, 'world', by, text));
  }, MESSAGE_INTERVAL * 1000);
  connection.on('disconnect', () => {
    talk.listeners.delete(connection);
    if (talk.listeners.size) return;
    clearInterval(talk.timer);
    talk.timer = undefined;
  });
}

/** Lets a neighbour in the room answer a message. */
export function answerAsNeighbour(connection: ChatConnection, world: World, roomId: RoomId, { guild }: Player): void {
  const [kind, id = ''] = roomId.split(' ');
  const group = kind === 'group' ? groupsIn(world).get(id) : undefined;
  const present = world.neighbours.filter(
    (neighbour) => (kind !== 'guild' || neighbour.guild === guild) && (!group || group.members.has(neighbour)),
  );
  const by = pickRandom(present);
  const text = pickRandom(NEIGHBOUR_ANSWERS);
  if (!by || !text) return;
  setTimeout(
    () => connection.nsp.to(roomId).emit('chat', addMessage(world, roomId, by, text)),
    ANSWER_SECONDS * 1000,
  ).unref();
}
