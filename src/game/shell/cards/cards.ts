import type { NoData } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import type { TemplateId, TextKey } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import type { InstallReward } from '../../application/answers';
import type { AvailableUpdate } from '../../application/session/version-check';
import { ZEPLanguage } from '../../plugins';
import { safeMarkup } from '../../plugins/safe-markup';
import type { Card, CardTable } from './card';
import type { CardView } from './card-view';
import * as taps from './taps';
import { gotoUnlockedFeature, type UnlockEntry } from './unlocks';

/** The cards over the whole game, with the data that each one needs. */
export interface Cards {
  confirm_app_exit: NoData;
  connection_lost: NoData;
  connection_404: NoData;
  connection_zero: NoData;
  connection_timeout: NoData;
  connection_parse: NoData;
  update: AvailableUpdate;
  install_ios_app: NoData;
  /** Text key of the reason, if it is known. */
  facebook_login_failure: unknown;
  ftue_unlock: { entries: UnlockEntry[] };
  /** Message from the server, which may contain simple markup. */
  modal: string;
  new_inventory: { src?: string; name?: string; att?: unknown; def?: unknown };
  user_id_copy: NoData;
  group_chat_url_copy: NoData;
  friend_limit: NoData;
  incentivised_install: InstallReward;
}

export const CARDS: CardTable<CardView, Cards> = {
  confirm_app_exit: {
    template: 'card_exit_template',
    texts: 'system',
    layer: 'bg-intro-card',
    taps: { '#bb_confirm_exit': taps.exitApp, '.bb_cancel_app_exit': (card) => card.dismissCardNoRedir() },
  },

  connection_lost: connectionCard('card_lost_connection', ['card.no_connection'], true),
  connection_404: connectionCard('card_connection_404', ['card.no_access']),
  connection_zero: connectionCard('card_connection_cors', ['card.no_access']),
  connection_timeout: connectionCard('card_connection_timeout', ['card.server_issue']),
  connection_parse: connectionCard('card_parse_error', ['card.parse_error', 'card.internet_filter']),

  update: {
    template: 'card_update_template',
    texts: 'card',
    screen: 'card_update_app',
    vars: (update) => ({ ...update, can_close: update.can_close === true }),
    taps: {
      '.bb_close_upgrade_card': taps.dismissUpgradeCard,
      '#update_card_close': taps.openItunes,
      '#update_card_force': taps.openUpdateUrlForceUpdate,
    },
    drawn(card) {
      card.lock();
      remindOfUpdate(card.framework);
    },
  },
  install_ios_app: {
    template: 'card_ios_template',
    texts: 'card',
    screen: 'card_install_ios_app',
    taps: { '#bb_download_ios_app': taps.openItunes, '#bb_dismiss_ios_card': taps.dismissIoSCard },
  },

  facebook_login_failure: {
    template: 'card_facebook_login_failure_template',
    texts: 'card',
    vars: (reason) => ({ reason: ZEPLanguage.getDictionary('card')[String(reason)] }),
  },
  ftue_unlock: {
    template: 'card_ftue_unlock_template',
    texts: 'card',
    screen: 'card_ftue_unlock',
    layer: 'bg-intro-card below-header',
    taps: { '.bb_unlock': gotoUnlockedFeature },
  },
  new_inventory: {
    template: 'card_new_item_template',
    texts: 'card',
    layer: 'bg-intro-card',
    taps: { '#bb_arm_item': taps.armItem },
  },
  incentivised_install: {
    template: ({ key = '' }) => INSTALL_TEMPLATES[key] ?? 'card_incentivised_install_template',
    texts: ['card', 'xperia', 'sister_game'],
    screen: 'card_incentivised_install',
    vars: ({ msg }) => ({ msg, name: OrrinMobile.framework.config('display_name') }),
    taps: { '.bb_go_to_profile': taps.goToProfile },
  },

  modal: { template: 'inline_card_modal_template', vars: (msg) => ({ msg_html: safeMarkup(msg) }) },
  user_id_copy: messageCard('card.user_id_copied'),
  group_chat_url_copy: messageCard('card.group_chat_url_copied'),
  friend_limit: messageCard('card.friend_limit'),
};

const INSTALL_TEMPLATES: Record<string, TemplateId> = {
  xperia: 'card_xperia_install_template',
  og_kv: 'card_sister_game_install_template',
};

/** A failed connection. The card stays until the page is reloaded or, with `lost`, until the connection returns. */
function connectionCard(screen: string, texts: TextKey[], lost = false): Card<CardView, NoData> {
  return {
    template: 'card_connection_template',
    texts: 'card',
    screen,
    vars: () => ({ lines: texts.map((text) => ZEPLanguage.fetch(text)), lost }),
    taps: { '#connection_card_close': taps.closeConnectionCard },
  };
}

/** A message. Closing it doesn't change the screen. */
function messageCard(text: TextKey): Card<CardView, NoData> {
  return {
    template: 'inline_card_modal_template',
    vars: () => ({ msg_html: safeMarkup(ZEPLanguage.fetch(text)), stay: true }),
  };
}

/** Shows a reminder in the header too, until the app has been updated. */
function remindOfUpdate(framework: Framework): void {
  player().set({ upgrade_pending: true });
  const header = framework.fetchView('header');
  if (header) header.displayWarning(true);
}
