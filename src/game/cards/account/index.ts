import type { NoData } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { now } from '../../application/formatting/clock';
import { ZEPLanguage } from '../../plugins';
import { inviteFriends, readFields } from '../../shell';
import type { LinkState } from '../../shell/home/answers';
import type { DiscordInvitation } from '../../shell/menu/answers';
import { numberIn } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import type { InlineCard } from '../card';
import type { Frame } from '../frames';
import type { InlineCardView } from '../inline-card-view';
import type { CardDefinitions } from '../table';
import { feedback } from './feedback';
import { type LinkReward, linkAccount, linkReward } from './linking';

declare module '../table' {
  interface InlineCards extends AccountCards {}
}

export interface AccountCards {
  change_name: NameChange;
  discord_info_modal: DiscordInvitation;
  /** With `rate`, the card asks for a rating. Without, it asks for feedback. */
  feedback: { rate: true } | NoData;
  /** Lets guests secure their account with an e-mail address. */
  account_link_modal: Partial<LinkState>;
  account_link_reward_modal: LinkReward;
  /** Explains push messages before the device asks for the permission, which it does only once. */
  native_notif_preprompt_modal: NoData;
  view_npp_invite: NoData;
}

interface NameChange {
  /** Runs at each tap. The button is disabled until the returned promise settles. */
  callback(name: string): unknown;
  msg?: string;
  /** Price in favor points. */
  cost?: number | string;
}

const changeName: InlineCard<NameChange> = {
  template: 'generic_modal_template',
  vars: ({ msg, cost }, host): Frame => ({
    title: ZEPLanguage.fetch('inline_card.change_username'),
    // The tutorial can't continue without the new name.
    omit_close_button: host.model.isInFtue(),
    content_html: host.markup('inline_card_change_name_template', 'inline_card', {
      msg,
      cost: numberIn(cost) > 0 && cost,
    }),
  }),
  taps: { '#bb_change_name': submitName },
};

function submitName(host: InlineCardView, tap: ViewEvent, { callback }: NameChange): void {
  tap.preventDefault();
  const form = readFields<'name'>(host.$('form'));
  if (form) host.buy(tap, async () => callback(form.name.trim()));
}

const discord: InlineCard<DiscordInvitation> = {
  template: 'generic_modal_template',
  vars: ({ discord_promo_lang: words }, host): Frame => ({
    title: words?.title,
    omit_close_button: true,
    content_html: host.markup('discord_info_modal_content_template', [], { bullets: words?.bullets }),
    buttons: [
      { title: words?.decline_button ?? ZEPLanguage.fetch('card.close'), class: 'grey bb_close_inline_card' },
      {
        title: words?.join_button ?? ZEPLanguage.fetch('menu.discord'),
        class: 'frost bb-discord-join-button',
        icon: 'icon-chat',
      },
    ],
  }),
  taps: {
    '.bb-discord-join-button'(host) {
      const { framework } = host;
      host.dismissCard();
      framework.openWebPage(framework.config('discord_url'));
      OrrinMobile.logTessellyticsEvent('discordJoin');
    },
  },
  drawn: () => OrrinMobile.logTessellyticsEvent('discordModalView'),
};

const PUSH_BENEFITS = [
  { image: 'coin', text: 'native_notif.favor_points' },
  { image: 'pre_notif_exclusive_item', text: 'native_notif.exclusive_items' },
  { image: 'stamina', text: 'native_notif.stamina_boost' },
] as const;

const pushPermission: InlineCard<NoData> = {
  template: 'generic_modal_template',
  vars: (_, host): Frame => ({
    title: ZEPLanguage.fetch('native_notif.title'),
    omit_close_button: true,
    content_html: host.markup('native_notif_preprompt_template', 'native_notif', {
      benefits: PUSH_BENEFITS.map(({ image, text }) => ({ src: host.getImage(image), text: ZEPLanguage.fetch(text) })),
    }),
    buttons: [
      { title: ZEPLanguage.fetch('native_notif.later'), class: 'grey push-notifs-maybe-later' },
      { title: ZEPLanguage.fetch('card.yes'), class: 'moss accept-push-notifs' },
    ],
  }),
  taps: {
    '.accept-push-notifs'(host) {
      const { framework } = host;
      if (framework.currentTarget() === 'ios') framework.plugin('ZEPFirebaseMessaging', 'askPushNotifsIos');
      host.dismissCard();
    },
    '.push-notifs-maybe-later'(host) {
      const { framework } = host;
      framework.incrementCounter('ios_push_notif_preprompt_dismissals');
      framework.writeInteger('time_of_last_ios_push_notif_preprompt_dismissal', now());
      host.dismissCard();
    },
  },
};

const invitation: InlineCard<NoData> = {
  template: 'generic_modal_template',
  vars: (_, host): Frame => ({
    title: ZEPLanguage.fetch('npp_invite.title'),
    content_html: host.markup('inline_card_view_npp_invite_template', 'npp_invite'),
    buttons: [
      {
        title: ZEPLanguage.fetch('npp_invite.invite'),
        class: 'ember bb_close_inline_card',
        id: 'bb_share_invite_link',
      },
    ],
  }),
  taps: { '#bb_share_invite_link': (host) => inviteFriends(host, 'home_popup') },
};

export const account: CardDefinitions<AccountCards> = {
  change_name: changeName,
  discord_info_modal: discord,
  feedback,
  account_link_modal: linkAccount,
  account_link_reward_modal: linkReward,
  native_notif_preprompt_modal: pushPermission,
  view_npp_invite: invitation,
};
