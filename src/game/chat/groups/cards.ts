import type { NoData } from '../../../framework/events';
import { questionFrame } from '../../cards/frames';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { groupForm } from '../screens';

declare module '../../cards/table' {
  interface InlineCards extends ChatGroupCards {}
}
export interface ChatGroupCards {
  chat_group_delete: NoData;
}

export const chatGroupCards: CardDefinitions<ChatGroupCards> = {
  chat_group_delete: {
    template: 'generic_modal_template',
    vars: () =>
      questionFrame(ZEPLanguage.fetch('chat.delete_group_title'), ZEPLanguage.fetch('chat.delete_group_text'), {
        class: 'ember bb_delete_group_confirmed',
      }),
    taps: {
      '.bb_delete_group_confirmed': (host) => {
        host.dismissCard();
        groupForm().deleteGroup();
      },
    },
  },
};
