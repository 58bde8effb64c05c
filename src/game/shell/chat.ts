import { load, OrrinMobile } from '../application';
import type { Envelope } from '../application/answers';
import * as screens from '../application/navigation/screens';

export type ChatRoom = 'world' | 'faction' | 'job' | 'lounge' | 'groups';

/** One message as the chat server sends it. */
export interface ChatMessage {
  /** 0 for the system. */
  u_id: number;
  name: string;
  /** The address of the sender's picture. */
  img?: string;
  /** Seconds since 1970. */
  ts?: number;
  /** Plain text, but for links and ways into the game. */
  msg: string;
  /** 1 for a message that no history shows. */
  flag?: number;
  /** The colour of the sender's name. */
  chat_color?: number | string;
  /** The sender's side in a raid. */
  raid_team?: number;
  /** Written on a phone. */
  mobile?: boolean;
}

/** A colour for names. */
export interface ChatColor {
  /** What its class is called after. */
  color?: string;
  /** Favor points. */
  cost?: number | string;
  /** Where it isn't shown on the player's own. */
  name?: string;
}

/** By id. */
export type ChatColors = Record<string, ChatColor>;

/** What the chat opens with. */
export interface ChatAnswer extends Envelope {
  room?: ChatRoom;
  group_id?: string;
  chat_owned_colors?: number[];
  chat_color_equipped?: number | string;
  /** Those on sale. */
  mobile_shop_data?: ChatColors;
  user_expiring_chat_colors?: { id: number | string; message: string }[];
}

/** What the player may do with the colours of names. */
export interface ShopRecord {
  owned_chat_colors?: ChatAnswer['chat_owned_colors'];
  chat_color_equipped?: ChatAnswer['chat_color_equipped'];
  store_details?: ChatAnswer['mobile_shop_data'];
  user_expiring_chat_colors?: ChatAnswer['user_expiring_chat_colors'];
}

declare module '../../framework/names' {
  interface Answers {
    'do_load_mobile_chat/': ChatAnswer;
    [path: `set_chat_room_pref/${string}`]: Envelope;
  }
}

/** The class of a name in its bought colour. Until the list of colours has come, all are known. */
export function nameColor(id: ChatMessage['chat_color'], known: ChatColors): string {
  if (id === undefined || (Object.keys(known).length && !(id in known))) return '';
  const color = known[id]?.color || OrrinMobile.framework.config('chat_shop_colors')[id]?.color;
  return color ? `chat_store_color_${color}` : '';
}

export const loadChat = (req_id: string, show: (answer: ChatAnswer) => void): Promise<void> =>
  load('do_load_mobile_chat/', show, { suppress_load_fn: true, req_id });

export function openChat(answer: ChatAnswer): void {
  const { room = false, group_id } = answer;
  screens.chat().render(room, room === 'groups' && group_id ? group_id : null, shopIn(answer));
}

export const shopIn = (answer: ChatAnswer): ShopRecord => ({
  owned_chat_colors: answer.chat_owned_colors,
  chat_color_equipped: answer.chat_color_equipped,
  store_details: answer.mobile_shop_data,
  user_expiring_chat_colors: answer.user_expiring_chat_colors,
});
