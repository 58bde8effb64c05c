import type { TextKey } from '../../../framework/names';
import type { PlayerRecord } from '../../models/player-record';

interface Warning {
  isDue(player: Partial<PlayerRecord>, network: string | false): boolean;
  text: TextKey;
  icon: string;
  /** CSS classes. Taps are bound to the first one. */
  classes: string;
}

const WARNINGS: Warning[] = [
  {
    isDue: ({ upgrade_pending }) => upgrade_pending === true,
    text: 'header.upgrade_avail',
    icon: 'icon-star',
    classes: 'header_upgrade_warning bg-orange-button',
  },
  {
    isDue: ({ render_nps }) => Boolean(render_nps),
    text: 'header.nps_banner',
    icon: 'icon-chat',
    classes: 'header_nps_warning_warning bg-blue-button',
  },
  {
    isDue: ({ warning_message }) => Boolean(warning_message),
    text: 'header.warning_banner',
    icon: 'icon-warning',
    classes: 'header_warning_message bg-orange-button',
  },
  {
    isDue: ({ has_email }, network) => has_email === false && network !== 'fb',
    text: 'header.connect_prompt',
    icon: 'icon-lock',
    classes: 'header_unsecured_acct_warning bg-orange-button',
  },
  {
    isDue: ({ tp_pending }) => tp_pending === true,
    text: 'header.link_sent',
    icon: 'icon-mail',
    classes: 'header_unsecured_acct_warning bg-header-secure-email-base',
  },
];

/** Returns the most important warning for the player, if there is one. */
export const dueWarning = (player: Partial<PlayerRecord>, network: string | false): Warning | undefined =>
  WARNINGS.find(({ isDue }) => isDue(player, network));
