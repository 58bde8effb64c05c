import { faction } from '../../application/navigation/screens';
import { questionFrame } from '../../cards/frames';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';

declare module '../../cards/table' {
  interface InlineCards extends GuildMemberCards {}
}
export interface GuildMemberCards {
  faction_remove_member_confirmation_modal: { member_uid: string };
}

export const guildMemberCards: CardDefinitions<GuildMemberCards> = {
  faction_remove_member_confirmation_modal: {
    template: 'generic_modal_template',
    vars: ({ member_uid }) =>
      questionFrame(ZEPLanguage.fetch('faction_remove_member.title'), ZEPLanguage.fetch('faction_remove_member.text'), {
        class: 'ember bb_faction_remove_member',
        data: { key: 'uid', value: member_uid },
      }),
    taps: {
      '.bb_faction_remove_member': (host, _tap, { member_uid }) => {
        host.dismissCard();
        faction().removeMember(member_uid);
      },
    },
  },
};
