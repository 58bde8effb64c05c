import type { NoData } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import { OrrinMobile } from '../../application';
import { now } from '../../application/formatting/clock';
import { support } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import type { InlineCard } from '../card';
import type { Frame } from '../frames';
import type { InlineCardView } from '../inline-card-view';

export const feedback: InlineCard<{ rate: true } | NoData> = {
  template: 'generic_modal_template',
  vars(data, host): Frame {
    const section = data ? 'rate_modal' : 'feedback_modal';
    const content_html = host.markup('alert_feedback_template', section, { src: host.getImage('ftue_host') });
    const problem = ZEPLanguage.fetch(`${section}.email`);
    return {
      title: ZEPLanguage.fetch(`${section}.title`),
      content_html,
      buttons: data
        ? [
            { title: problem, class: 'grey', id: 'bb_rate_feedback' },
            { title: ZEPLanguage.fetch('rate_modal.rate'), class: 'moss', id: 'bb_rate' },
          ]
        : [{ title: problem, class: 'ember', id: 'bb_feedback' }],
    };
  },
  taps: {
    '#bb_rate': rate,
    '#bb_rate_feedback': (host) => writeToSupport(host, 'rate_modal_click_feedback', true),
    '#bb_feedback': (host) => writeToSupport(host, 'feedback_modal_click_feedback'),
  },
  drawn(host, data) {
    OrrinMobile.logAnalyticsEvent(data ? 'rate_modal' : 'feedback_modal');
    // The next request for a rating is scheduled from this time, even if the player ignores this one.
    if (data) host.framework.writeString('last_rate_request_ts', String(now()));
  },
};

function rate(host: InlineCardView): void {
  const { framework } = host;
  OrrinMobile.logAnalyticsEvent('rate_modal_click_rate');
  framework.writeString('last_rated_ts', String(now()));
  host.dismissCard(true);
  const openStore = () => reviewInStore(framework);
  const canAsk = framework.plugin('ZEPRating', 'isDialogRateSupported');
  if (canAsk) framework.plugin('ZEPRating', 'dialogRate', [undefined, openStore]);
  else openStore();
}

function reviewInStore(framework: Framework): void {
  const pages: Partial<Record<string, string>> = framework.config('appstore_review_url');
  const page = pages[framework.currentTarget()];
  if (page) framework.openWebPage(page);
}

/** Opens the support page. The card closes first, because closing it reverts the current context. */
function writeToSupport(host: InlineCardView, event: string, silent?: boolean): void {
  OrrinMobile.logAnalyticsEvent(event);
  host.dismissCard(silent);
  support().showContact();
}
