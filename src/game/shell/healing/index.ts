import type { NoData } from '../../../framework/events';
import type { Markup } from '../../../framework/names';
import { player } from '../../application';
import { formatted } from '../../plugins/formatted';
import { askQuietly } from '../../views/asking';
import type { Tapped } from '../../views/buying';
import { numberIn } from '../../views/reading';
import { notOnlyWords } from '../../views/refusals';
import type { ZEPView } from '../../views/zep-view';
import { refuse, showShortfall } from '../panels';
import type { HealQuote } from './answers';

declare module '../../../framework/events' {
  interface AppUserEvents {
    health_earned: NoData;
    /** Whoever waits for health goes on. */
    health_purchased: NoData;
  }
}

/**
 * What a player who is too weak can do, with the prices. The view that shows it hears its taps:
 *
 *   events: { 'click #fight_panel_heal': 'heal', 'click #fight_panel_power_heal': 'powerHeal' }
 *
 * and has `#fight_settings_button` lead to the settings of fights, where the player's medic is.
 */
export const offerHealing = (view: ZEPView, show: (offer: Markup, quote: HealQuote) => void): Promise<void> =>
  view.ask(
    'do_get_heal_cost/',
    (_, quote) => show.call(view, view.markup('panel_heal_template', 'inline_card', quote), quote),
    { dont_track: true, brings: 'formatted_cost' },
  );

/** Heals the player for coins. Returns false if that failed, which the player has been told. */
export async function heal(view: ZEPView, tap: Tapped, kind?: 'power'): Promise<boolean> {
  const { framework } = view;
  let isLost = false;
  const isHealed = await view.trade(tap, `do_heal_user/${player().get('hp_code')}${kind ? '/1' : ''}`, {
    // The player's record alone also means yes.
    brings: (answer) => Boolean(answer.user && (answer.response ? answer.response.txn : notOnlyWords(answer))),
    refused(msg, { response }) {
      const diff = numberIn(response?.diff);
      if (diff > 0) showShortfall('cash', diff);
      else refuse(msg);
    },
    renew: (isUnknown) => {
      isLost = isUnknown;
    },
  });
  if (!isHealed && !(isLost && (await isHealthy()))) return false;
  framework.notify('health_earned', 'app_user');
  framework.notify('health_purchased', 'app_user');
  return true;
}

/** Asks the server whether the player has full health. After a lost answer this tells whether they were healed. */
async function isHealthy(): Promise<boolean> {
  await askQuietly('refresh_user/', { repeats: true, dont_track: true });
  const { hp = 0, hp_max = 0 } = player().attributes;
  return hp_max > 0 && hp >= hp_max;
}

/** What the player's medic did during a fight. The icons go in last: the cleaner would take them for somebody else's. */
export const medicNote = (medic?: { msg?: string } | null): Markup =>
  formatted(medic?.msg)
    .replaceAll('CASHICON', '<i class="icon-coin text-gold"></i>')
    .replaceAll('HEALTHICON', '<i class="icon-health text-blood"></i>') as Markup;
