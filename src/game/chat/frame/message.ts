import type { Markup } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { chat } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { faceOf, pictureOf } from '../../shell';
import { type ChatMessage, nameColor } from '../../shell/chat';
import { isSameId } from '../../views/server-values';
import type { ChatNotice } from '../engine/messages';
import { chatEngine } from '../screens';

/** Draws a message. Returns an empty text if its author is muted. */
export function drawMessage(message: ChatMessage & ChatNotice): Markup | '' {
  const { u_id, name, img, raid_team, chat_color } = message;
  const engine = chatEngine();
  if (engine.isMuted(u_id)) return '';
  const vars = {
    ...engine.parseMessage(message),
    ...faceOf({ name, src: img || pictureOf({ u_id }) }),
    own: isSameId(u_id, player().get('u_id')),
    is_system: Number(u_id) === 0,
    raid_team,
    color_class: nameColor(chat_color, chat().chat_shop_details),
  };
  return OrrinMobile.framework.html('chat_message_template', ZEPLanguage.extend('chat', vars));
}
