import type { NoData } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { heal } from '../../shell';
import { cardFromAnswer } from '../card-from-answer';
import type { CardDefinitions } from '../table';
import { outOf } from './out-of';
import { shortage } from './shortage';
import { noTokens, type TokenOffer } from './tokens';
import { type VideoBuffs, videoBuff } from './video-buff';

declare module '../table' {
  interface InlineCards extends RefillCards {}
}

export interface RefillCards {
  no_energy: NoData;
  no_energy_raid: NoData;
  /** "punch" names what the stamina was for. */
  no_stamina: { key: 'punch' } | NoData;
  /** Fires the trigger "swap_attack_type" when the player would rather attack in another way. */
  power_attack_stamina: NoData;
  no_health: NoData;
  no_tokens: TokenOffer;
  /** `bottom` is the height of what stays free below the card. */
  no_keys: { bottom?: number; game_id?: number | string; num_shots?: number | string };
  video_buff: VideoBuffs;
}

/** While the price comes, the panel is there already: a card at the top would jump down with it. */
const quote: typeof cardFromAnswer = (...args) => ({
  ...cardFromAnswer(...args),
  template: 'refill_loading_template',
  texts: 'panel',
});

export const refills: CardDefinitions<RefillCards> = {
  no_energy: quote('do_get_energy_cost_and_boosts/', outOf('energy', 'out_of_attribute.no_energy_desc')),
  no_energy_raid: quote(
    'do_get_energy_cost_and_boosts/',
    outOf('energy', 'out_of_attribute.no_raid_energy_desc', { isPlain: true, layer: 'bottom-55' }),
  ),
  no_stamina: quote('do_get_stamina_cost_and_boosts/', (data) =>
    outOf(
      'stamina',
      data?.key === 'punch' ? 'inline_card.insufficent_punch_stamina' : 'out_of_attribute.no_stamina_desc',
    ),
  ),
  power_attack_stamina: quote(
    'do_get_stamina_cost_and_boosts/',
    outOf('stamina', 'out_of_attribute.power_attack_desc', { isPlain: true, can_swap: true }),
  ),
  no_health: quote(
    'do_get_heal_cost/',
    {
      template: 'inline_card_out_of_attribute_template',
      texts: 'out_of_attribute',
      vars: ({ formatted_cost }) =>
        shortage('health', { copy: 'inline_card.insufficent_health', price: formatted_cost }),
      taps: {
        '#bb_buy_health_inline_card'(host, tap) {
          OrrinMobile.setAnalyticsScreen('inline_card_battle_buy_health');
          heal(host, tap);
        },
      },
    },
    'formatted_cost',
  ),
  no_tokens: noTokens,
  no_keys: {
    template: 'inline_card_out_of_key_template',
    texts: ['inline_card', 'refill_panel'],
    layer: 'z-2010',
    taps: { '#bb_buy_keys_inline_card': ({ framework }) => framework.notify('render_shop', 'minigame') },
    drawn: ({ $el }, { bottom = 64 }) => void $el.css({ bottom }),
  },
  video_buff: videoBuff,
};
