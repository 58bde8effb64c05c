import type { NoData } from '../../../framework/events';
import type { Envelope } from '../../application/answers';
import { plainTextOf } from '../../application/formatting/plain-text';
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
    /** The address looks mistyped, so the player has to confirm it. */
    show_continue?: boolean;
    /** May contain markup, and "%s" as the placeholder of an icon. */
    msg?: string;
  };
}
declare module '../../../framework/names' {
  interface Answers {
    'submit_link_account_email/0': LinkAnswer;
    /** Sent after the player has confirmed an address that looks mistyped. */
    'submit_link_account_email/1': LinkAnswer;
    'submit_link_account_resend/': LinkAnswer;
  }
}

declare module '../../../framework/events' {
  interface HomeEvents {
    /** The player has added an e-mail address to their account. */
    account_linked: NoData;
  }
}

export interface LinkReward {
  image: string;
  rb_name: string;
}

const PERKS = ['perk_1', 'perk_2', 'perk_3', 'perk_4'] as const;
/** Returns the benefits of a linked account. One of them mentions the favor points. */
const perkTexts = (points: number | string): string[] =>
  PERKS.map((key) => ZEPLanguage.fetch(`account_link_modal.${key}`).replace('%s', String(points)));

/** Lets guests add an e-mail address to their account. */
export const linkAccount: InlineCard<Partial<LinkState>> = {
  template: 'generic_modal_template',
  vars: (state, host): Frame => ({
    title: ZEPLanguage.fetch('account_link_modal.title'),
    content_html: host.markup('account_link_modal_template', 'account_link_modal', {
      ...state,
      perks: perkTexts(state.fp_reward ?? ''),
      resends: state.show_resend === true,
    }),
  }),
  taps: {
    '.account_link_submit': (host, tap, state) => submitEmail(host, tap, 'submit_link_account_email/0', state),
    '.link-acct-resend': (host, tap, state) => submitEmail(host, tap, 'submit_link_account_resend/', state),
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
    content_html: host.markup('account_link_confirm_template', 'account_link_modal', {
      email,
      msg_html: messageMarkup(msg),
    }),
  }),
  taps: {
    '.account_link_submit_confirm': (host, tap, state) => submitEmail(host, tap, 'submit_link_account_email/1', state),
  },
};

const accountLinked: InlineCard<{ msg?: string; fp_reward?: LinkState['fp_reward'] }> = {
  template: 'generic_modal_template',
  vars: ({ msg, fp_reward = '' }, host): Frame => ({
    title: ZEPLanguage.fetch('account_link_modal.title'),
    content_html: host.markup('account_linked_template', 'account_link_modal', {
      perks: perkTexts(fp_reward),
      msg_html: messageMarkup(msg),
    }),
    buttons: [{ ...continueButton('frost'), id: 'account_secure_modal_close_button' }],
  }),
};

type LinkPath = 'submit_link_account_email/0' | 'submit_link_account_email/1' | 'submit_link_account_resend/';

async function submitEmail(
  host: InlineCardView,
  tap: ViewEvent,
  path: LinkPath,
  state: Partial<LinkState>,
): Promise<void> {
  const email = String(host.$('#tessel_id_submit_email').val());
  const isPresent = host.trackPresence();
  const answer = await submitForm(
    tap,
    () => qPostForm(host, path, { email }),
    ({ link_state }) =>
      flagIn(link_state?.txn) || flagIn(link_state?.show_continue) || plainTextOf(messageMarkup(link_state?.msg)),
    { changesRecord: true },
  );
  if (!answer || !isPresent()) return;
  const { show_continue, msg } = answer.link_state ?? {};
  if (flagIn(show_continue)) return drawCard(host, confirmEmail, { ...state, email, msg });
  drawCard(host, accountLinked, { ...state, msg });
  host.framework.notify('account_linked', 'home');
}

/** Removes the "%s" that the server's messages contain for an icon. */
const messageMarkup = (msg = '') => safeMarkup(msg.replace(/\s*%s\s*/, ' ').trim());

/** The home screen opens this card once the player has confirmed their e-mail address. */
export const linkReward: InlineCard<LinkReward> = prizeCard(({ image, rb_name }, host) => ({
  title: ZEPLanguage.fetch('account_link_reward_modal.title'),
  msg: ZEPLanguage.fetch('account_link_reward_modal.earned'),
  prizes: [{ src: image, name: rb_name }],
  more_html: host.markup('account_perks_template', 'account_link_reward_modal', {
    perks: perkTexts(/^[\d,]+/.exec(rb_name)?.[0] ?? 25),
  }),
  buttons: [continueButton('ember')],
}));
