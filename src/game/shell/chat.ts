import { load, OrrinMobile } from '../application';
import type { Envelope } from '../application/answers';
import * as screens from '../application/navigation/screens';

export type ChatRoom = 'world' | 'faction' | 'job' | 'lounge' | 'groups';

/** One message as the chat server sends it. */
export interface ChatMessage {
  /** 0 for the system. */
  u_id: number;
  name: string;
  /** URL of the sender's picture. */
  img?: string;
  /** Seconds since 1970. */
  ts?: number;
  /** Plain text, apart from links, some of which open places in the game. */
  msg: string;
  /** 1 if the history leaves the message out. */
  flag?: number;
  /** Id of the colour for the sender's name. */
  chat_color?: number | string;
  /** The sender's team in a raid. */
  raid_team?: number;
  /** Written on a phone. */
  mobile?: boolean;
}

/** A colour that players can buy for their name in the chat. */
export interface ChatColor {
  /** Last part of its CSS class: "yellow" for `chat_store_color_yellow`. */
  color?: string;
  /** Favor points. */
  cost?: number | string;
  /** Sample name for the preview. The player's own name is the default. */
  name?: string;
}

/** Chat colours by their id. */
export type ChatColors = Record<string, ChatColor>;

/** Answer that opens the chat. */
export interface ChatAnswer extends Envelope {
  room?: ChatRoom;
  group_id?: string;
  chat_owned_colors?: number[];
  chat_color_equipped?: number | string;
  /** Colours that are on sale. */
  mobile_shop_data?: ChatColors;
  user_expiring_chat_colors?: { id: number | string; message: string }[];
}

/** The player's chat colours, and the colours on sale. */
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

/** Returns the CSS class of a name colour. All colours are valid while the list of `known` ones is empty. */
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
