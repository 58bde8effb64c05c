import type { NoData } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { heal } from '../../shell';
import { cardFromAnswer } from '../card-from-answer';
import type { CardDefinitions } from '../table';
import { outOfCard } from './out-of';
import { shortageVars } from './shortage';
import { noTokens, type TokenOffer } from './tokens';
import { type VideoBuffs, videoBuff } from './video-buff';

declare module '../table' {
  interface InlineCards extends RefillCards {}
}

export interface RefillCards {
  no_energy: NoData;
  no_energy_raid: NoData;
  /** With the key "punch" the text is about Axe Slaps instead of battles. */
  no_stamina: { key: 'punch' } | NoData;
  /** Has a button that triggers "swap_attack_type", so that the boss battle offers another attack. */
  power_attack_stamina: NoData;
  no_health: NoData;
  no_tokens: TokenOffer;
  /** `bottom` is the distance in pixels from the bottom of the screen. */
  no_keys: { bottom?: number; game_id?: number | string; num_shots?: number | string };
  video_buff: VideoBuffs;
}

/** A card that already looks like the final one while its price loads, so that it doesn't jump. */
const refillCard: typeof cardFromAnswer = (...args) => ({
  ...cardFromAnswer(...args),
  template: 'refill_loading_template',
  texts: 'panel',
});

export const refills: CardDefinitions<RefillCards> = {
  no_energy: refillCard('do_get_energy_cost_and_boosts/', outOfCard('energy', 'out_of_attribute.no_energy_desc')),
  no_energy_raid: refillCard(
    'do_get_energy_cost_and_boosts/',
    outOfCard('energy', 'out_of_attribute.no_raid_energy_desc', { omitBeginnerHelp: true, layer: 'bottom-55' }),
  ),
  no_stamina: refillCard('do_get_stamina_cost_and_boosts/', (data) =>
    outOfCard(
      'stamina',
      data?.key === 'punch' ? 'inline_card.insufficent_punch_stamina' : 'out_of_attribute.no_stamina_desc',
    ),
  ),
  power_attack_stamina: refillCard(
    'do_get_stamina_cost_and_boosts/',
    outOfCard('stamina', 'out_of_attribute.power_attack_desc', { omitBeginnerHelp: true, can_swap: true }),
  ),
  no_health: refillCard(
    'do_get_heal_cost/',
    {
      template: 'inline_card_out_of_attribute_template',
      texts: 'out_of_attribute',
      vars: ({ formatted_cost }) =>
        shortageVars('health', { copy: 'inline_card.insufficent_health', price: formatted_cost }),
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
