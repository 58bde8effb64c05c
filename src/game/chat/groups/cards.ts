import type { NoData } from '../../../framework/events';
import { question } from '../../cards/frames';
import type { Family } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { groupForm } from '../screens';

declare module '../../cards/table' {
  interface InlineCards extends ChatGroupCards {}
}
export interface ChatGroupCards {
  chat_group_delete: NoData;
}

export const chatGroupCards: Family<ChatGroupCards> = {
  chat_group_delete: {
    template: 'generic_modal_template',
    vars: () =>
      question(ZEPLanguage.fetch('chat.delete_group_title'), ZEPLanguage.fetch('chat.delete_group_text'), {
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
