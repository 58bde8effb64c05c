import type { NoData } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { player } from '../../application';
import { safeMarkup } from '../../plugins/safe-markup';
import type { Tapped } from '../../views/purchases';
import { hasMoreThanMessage } from '../../views/refusals';
import { askInBackground } from '../../views/requests';
import { numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import { showRefusal, showShortfall } from '../panels';
import type { HealQuote } from './answers';

declare module '../../../framework/events' {
  interface AppUserEvents {
    health_earned: NoData;
    /** Sent after every heal, so that screens that needed health can continue. */
    health_purchased: NoData;
  }
}

/**
 * Loads the offer to heal a player who is too weak to fight, with its prices. The view that shows it must handle the
 * taps:
 *
 *   events: { 'click #fight_panel_heal': 'heal', 'click #fight_panel_power_heal': 'powerHeal' }
 *
 * and open the fight settings for `#fight_settings_button`, where players can enable their medic.
 */
export const loadHealOffer = (view: ZEPView, show: (offer: Markup, quote: HealQuote) => void): Promise<void> =>
  view.ask(
    'do_get_heal_cost/',
    (_, quote) => show.call(view, view.markup('panel_heal_template', 'inline_card', quote), quote),
    { dont_track: true, expects: 'formatted_cost' },
  );

/** Heals the player for coins. Returns false if that failed. The player then knows the reason already. */
export async function heal(view: ZEPView, tap: Tapped, kind?: 'power'): Promise<boolean> {
  const { framework } = view;
  let isLost = false;
  const isHealed = await view.transact(tap, `do_heal_user/${player().get('hp_code')}${kind ? '/1' : ''}`, {
    // An answer with only the player's record means success too.
    expects: (answer) => Boolean(answer.user && (answer.response ? answer.response.txn : hasMoreThanMessage(answer))),
    refused(msg, { response }) {
      const diff = numberIn(response?.diff);
      if (diff > 0) showShortfall('cash', diff);
      else showRefusal(msg);
    },
    refresh: (isUnknown) => {
      isLost = isUnknown;
    },
  });
  if (!isHealed && !(isLost && (await isHealthy()))) return false;
  framework.notify('health_earned', 'app_user');
  framework.notify('health_purchased', 'app_user');
  return true;
}

/** Asks the server whether the player has full health, to find out whether a heal with a lost answer succeeded. */
async function isHealthy(): Promise<boolean> {
  await askInBackground('refresh_user/', { repeats: true, dont_track: true });
  const { hp = 0, hp_max = 0 } = player().attributes;
  return hp_max > 0 && hp >= hp_max;
}

/** Returns the message of the player's medic. The icons are inserted last, because `safeMarkup` would remove them. */
export const medicMarkup = (medic?: { msg?: string } | null): Markup =>
  safeMarkup(medic?.msg)
    .replaceAll('CASHICON', '<i class="icon-coin text-gold"></i>')
    .replaceAll('HEALTHICON', '<i class="icon-health text-blood"></i>') as Markup;
