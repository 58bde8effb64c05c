import $ from 'jquery';
import type { NoData } from '../../../framework/events';
import type { Envelope } from '../../application/answers';
import { ZEPLanguage } from '../../plugins';
import { drawCard, qPostForm, safeMarkup, submitForm } from '../../shell';
import type { LinkState } from '../../shell/home/answers';
import { flagIn } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import type { InlineCard } from '../card';
import { continueButton, type Frame, prizeCard } from '../frames';
import type { InlineCardView } from '../inline-card-view';

interface LinkAnswer extends Envelope {
  link_state?: {
    txn: boolean;
    /** The address looks mistyped: the player must say that it is right. */
    show_continue?: boolean;
    /** With its form, and perhaps one "%s". */
    msg?: string;
  };
}
declare module '../../../framework/names' {
  interface Answers {
    'submit_link_account_email/0': LinkAnswer;
    /** The player has confirmed the address. */
    'submit_link_account_email/1': LinkAnswer;
    'submit_link_account_resend/': LinkAnswer;
  }
}

declare module '../../../framework/events' {
  interface HomeEvents {
    /** The player has left an e-mail for their account. */
    account_linked: NoData;
  }
}

export interface LinkReward {
  image: string;
  rb_name: string;
}

const PERKS = ['perk_1', 'perk_2', 'perk_3', 'perk_4'] as const;
/** One of them tells of favor points. */
const perks = (points: number | string): string[] =>
  PERKS.map((key) => ZEPLanguage.fetch(`account_link_modal.${key}`).replace('%s', String(points)));

/** A guest's way to an account with an e-mail. */
export const linkAccount: InlineCard<Partial<LinkState>> = {
  template: 'generic_modal_template',
  vars: (state, host): Frame => ({
    title: ZEPLanguage.fetch('account_link_modal.title'),
    content_html: host.markup('account_link_modal_template', 'account_link_modal', {
      ...state,
      perks: perks(state.fp_reward ?? ''),
      resends: state.show_resend === true,
    }),
  }),
  taps: {
    '.account_link_submit': (host, tap, state) => send(host, tap, 'submit_link_account_email/0', state),
    '.link-acct-resend': (host, tap, state) => send(host, tap, 'submit_link_account_resend/', state),
  },
  drawn: (host, { lock_email }) => void host.$('#tessel_id_submit_email').prop('readOnly', flagIn(lock_email) ?? false),
};

interface Confirmation extends Partial<LinkState> {
  email: string;
  msg?: string;
}

const confirmEmail: InlineCard<Confirmation> = {
  template: 'generic_modal_template',
  vars: ({ email, msg }, host): Frame => ({
    title: ZEPLanguage.fetch('account_link_modal.title'),
    content_html: host.markup('account_link_confirm_template', 'account_link_modal', { email, msg_html: textOf(msg) }),
  }),
  taps: {
    '.account_link_submit_confirm': (host, tap, state) => send(host, tap, 'submit_link_account_email/1', state),
  },
};

const linked: InlineCard<{ msg?: string; fp_reward?: LinkState['fp_reward'] }> = {
  template: 'generic_modal_template',
  vars: ({ msg, fp_reward = '' }, host): Frame => ({
    title: ZEPLanguage.fetch('account_link_modal.title'),
    content_html: host.markup('account_linked_template', 'account_link_modal', {
      perks: perks(fp_reward),
      msg_html: textOf(msg),
    }),
    buttons: [{ ...continueButton('frost'), id: 'account_secure_modal_close_button' }],
  }),
};

type LinkPath = 'submit_link_account_email/0' | 'submit_link_account_email/1' | 'submit_link_account_resend/';

async function send(host: InlineCardView, tap: ViewEvent, path: LinkPath, state: Partial<LinkState>): Promise<void> {
  const email = String(host.$('#tessel_id_submit_email').val());
  const isPresent = host.trackPresence();
  const answer = await submitForm(
    tap,
    () => qPostForm(host, path, { email }),
    ({ link_state }) =>
      flagIn(link_state?.txn) || flagIn(link_state?.show_continue) || $('<p>').html(textOf(link_state?.msg)).text(),
  );
  if (!answer || !isPresent()) return;
  const { show_continue, msg } = answer.link_state ?? {};
  if (flagIn(show_continue)) return drawCard(host, confirmEmail, { ...state, email, msg });
  drawCard(host, linked, { ...state, msg });
  host.framework.notify('account_linked', 'home');
}

/** Without the place that is kept for an icon. */
const textOf = (msg = '') => safeMarkup(msg.replace(/\s*%s\s*/, ' ').trim());

/** Comes with the home screen, once the account is secure. */
export const linkReward: InlineCard<LinkReward> = prizeCard(({ image, rb_name }, host) => ({
  title: ZEPLanguage.fetch('account_link_reward_modal.title'),
  msg: ZEPLanguage.fetch('account_link_reward_modal.earned'),
  prizes: [{ src: image, name: rb_name }],
  more_html: host.markup('account_perks_template', 'account_link_reward_modal', {
    perks: perks(/^[\d,]+/.exec(rb_name)?.[0] ?? 25),
  }),
  buttons: [continueButton('ember')],
}));
