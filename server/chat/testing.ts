import { expect, onTestFinished } from 'vitest';
import type { ChatEvents, ChatRequests } from '../../src/game/chat/engine/protocol';
import type { ChatMessage } from '../../src/game/shell/chat';
import { connectSocket } from '../../src/platform/socket-client';
import type { LocalServer } from '../index';
import type { Player } from '../world/player';

const EVENTS: (keyof ChatEvents)[] = [
  'auth_success',
  'handshake_callback',
  'mute_user_list',
  'history',
  'chat',
  'failed_faction',
  'display_lounge_opt',
  'display_server_response',
  'groups_history',
  'groups_list_dd',
  'groups_list',
  'groups_list_all',
  'notifications_list',
  'build_group_settings_page',
  'removed_from_group',
  'join_group_error',
  'group_invite_response',
  'display_server_response_create',
  'build_group_edit_page',
  'display_update_group_success',
  'display_response_group_user_edit',
];

/** Connects a player to the chat. */
export async function connectPlayer({ url }: LocalServer, player: Player) {
  const socket = connectSocket(url);
  onTestFinished(() => socket.close());
  const heard: [event: string, ...values: unknown[]][] = [];
  const hear = (event: keyof ChatEvents) =>
    socket.on(event, (...values: never[]) => void heard.push([event, ...values]));
  for (const event of EVENTS) hear(event);
  const say = <E extends keyof ChatRequests>(event: E, ...values: Parameters<ChatRequests[E]>) =>
    socket.emit(event, ...values);
  say('authenticate', player.record().encoded_handshake);
  await expect.poll(() => heard.length).toBe(3);
  const welcome = heard.splice(0);
  /** Returns the next event, or waits for it. */
  async function next(): Promise<(typeof heard)[number]> {
    await expect.poll(() => heard.length).toBeGreaterThan(0);
    return heard.shift() as (typeof heard)[number];
  }
  /** Returns the messages of the next room that opens. */
  async function room(): Promise<string[]> {
    const [event, messages] = await next();
    expect(event).toBe('history');
    return (messages as ChatMessage[]).map(({ msg }) => msg);
  }
  /** Returns the next event of this kind and skips all others. */
  async function nextOf(event: keyof ChatEvents): Promise<unknown[]> {
    for (;;) {
      const [name, ...values] = await next();
      if (name === event) return values;
    }
  }
  return { welcome, say, next, nextOf, room, leave: () => socket.close() };
}
