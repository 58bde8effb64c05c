/*
 * Defines the cards that carry a message or a short notice, and declares their keys and the event
 * `render_inline_modal` for the type checks. `modal` and `modal_full` share one definition, which
 * cleans the text with `safeMarkup`, takes over the caller's callback and then announces the card.
 * The callback is kept on the host, where it outlives the card if another one replaces it.
 */
import type { Callback } from '../../../framework/callback';
import type { NoData } from '../../../framework/events';
import { ZEPLanguage } from '../../plugins';
import { safeMarkup } from '../../plugins/safe-markup';
import type { InlineCard } from '../card';
import { goToQuestList } from '../destinations';
import type { CardDefinitions } from '../table';

declare module '../../../framework/events' {
  interface AppUserEvents {
    render_inline_modal: NoData;
  }
}

/** A message, which may contain markup. The type "calendar" puts the card above minigames. */
type Message = string | { msg: string; type: 'calendar' } | { msg: string; close_callback?: Callback };

declare module '../table' {
  interface InlineCards extends MessageCards {}
}

export interface MessageCards {
  modal: Message;
  /** Also covers header and footer. */
  modal_full: string;
  /** Message from the support team, taken from the player's record. */
  warning_modal: NoData;
  locked_feature: { feature: string };
  coming_soon: NoData;
  /** An empty frame. The caller fills `inline_purchase_content_container`. */
  inline_purchase: { title: string; close_callback?: Callback };
}

const modal: InlineCard<Message> = {
  template: 'inline_card_modal_template',
  // A plain string is the message itself; an object holds it in `msg`.
  vars: (message) => ({ msg_html: safeMarkup(typeof message === 'object' ? message.msg : message) }),
  drawn(host, message) {
    if (typeof message === 'object') {
      // A message has either a type or a callback. Without a callback, the host's present one
      // stays, since it may belong to a card that was replaced and has yet to run.
      if ('type' in message) host.$el.addClass('z-2010');
      else if (message.close_callback) host.close_callback = message.close_callback;
    }
    // Sent last, so that a listener finds the callback already in place.
    host.framework.notify('render_inline_modal', 'app_user');
  },
};

export const messages: CardDefinitions<MessageCards> = {
  modal,
  modal_full: { ...modal, layer: 'top-0 z-2010' },
  warning_modal: {
    template: 'alert_warning_message_modal_template',
    texts: 'warning_message',
    vars: (_, { model }) => ({ message: safeMarkup(model.get('warning_message')) }),
    drawn(host) {
      // The card is drawn by now and has to go again. The dismissal is silent, so the context
      // stays and no event is sent, but a waiting callback still runs.
      if (!host.model.get('warning_message')) host.dismissCard(true);
    },
  },
  locked_feature: {
    template: 'inline_card_locked_feature_template',
    texts: 'inline_card',
    taps: { '.bb-go-to-jobs': goToQuestList },
  },
  coming_soon: {
    template: 'inline_card_coming_soon_template',
    vars: () => ({ title: ZEPLanguage.fetch('inline_card.locked'), msg: ZEPLanguage.fetch('inline_card.coming_soon') }),
  },
  inline_purchase: {
    template: 'inline_purchase_template',
    drawn(host, { close_callback }) {
      // An older callback is replaced only if the caller brings a new one.
      if (close_callback) host.close_callback = close_callback;
    },
  },
};
