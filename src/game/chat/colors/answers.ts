import type { Envelope } from '../../application/answers';
import type { ChatAnswer } from '../../shell/chat';

declare module '../../../framework/names' {
  interface Answers {
    [path: `do_equip_chat_color/${string}`]: Envelope & { equipped_color?: ChatAnswer['chat_color_equipped'] };
    [path: `do_purchase_chat_store_color/${string}`]: Envelope & {
      updated_color_array?: ChatAnswer['chat_owned_colors'];
      error_message?: string;
      chat_shop_closed?: boolean;
    };
  }
}
