import { createStore, type World } from '../world';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import type { ChatConnection } from './connection';
import { groupsIn } from './groups/group';
import { type RoomId, write } from './rooms';
import { ANSWERS, BEGUN, PAUSE, TALK } from './talk';

/** Seconds. */
const THOUGHT = 2;

const talks = createStore((_world: World) => ({
  listeners: new Set<ChatConnection>(),
  said: BEGUN,
  clock: undefined as NodeJS.Timeout | undefined,
}));

/** They talk as long as anybody listens. Nothing else on this server runs by itself. */
export function talkTo(line: ChatConnection, world: World): void {
  const talk = talks(world);
  talk.listeners.add(line);
  talk.clock ??= setInterval(() => {
    const [name, text] = TALK[talk.said++ % TALK.length] ?? [];
    const by = world.neighbours.find((neighbour) => neighbour.name === name);
    if (by && text) line.nsp.to('world').emit('chat', write(world, 'world', by, text));
  }, PAUSE * 1000);
  line.on('disconnect', () => {
    talk.listeners.delete(line);
    if (talk.listeners.size) return;
    clearInterval(talk.clock);
    talk.clock = undefined;
  });
}

/** Somebody who is there says something back. */
export function answer(line: ChatConnection, world: World, place: RoomId, { guild }: Player): void {
  const [kind, id = ''] = place.split(' ');
  const group = kind === 'group' ? groupsIn(world).get(id) : undefined;
  const present = world.neighbours.filter(
    (neighbour) => (kind !== 'guild' || neighbour.guild === guild) && (!group || group.members.has(neighbour)),
  );
  const by = pickRandom(present);
  const text = pickRandom(ANSWERS);
  if (!by || !text) return;
  setTimeout(() => line.nsp.to(place).emit('chat', write(world, place, by, text)), THOUGHT * 1000).unref();
}
