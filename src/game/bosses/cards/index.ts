import { formatFull } from '../../application/formatting/number-formats';
import type { InlineCard } from '../../cards/card';
import { type Frame, gotItButton } from '../../cards/frames';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { safeMarkup } from '../../shell';
import type { Numeric } from '../../views/server-values';
import type { RaidPassData } from '../answers';
import type { SpecialAttacks } from '../battle/answers';
import type { Requirement } from '../record';
import { powersCard } from './powers';
import { raidKeysCard } from './raid-keys';
import { raidPassCard } from './raid-pass';
import { type OpenRaidShop, raidShopCard } from './raid-shop';
import { requirementsCard } from './requirements';
import { type RaidRewards, rankRewardsCard, totalizerRewardsCard } from './reward-lists';

declare module '../../cards/table' {
  interface InlineCards extends BossCards {}
}
export interface BossCards {
  boss_requirements: Requirement[];
  power_attack: SpecialAttacks;
  raid_boss: undefined;
  raid_pass_modal: Partial<RaidPassData>;
  render_raid_shop: OpenRaidShop;
  /** Introduces a new raid event. */
  render_raid_intro_modal: 'raid_shop' | 'raid_bounty';
  raid_leaderboard_collect: RaidRewards;
  raid_leaderboard_reward_info: RaidRewards;
  raid_totalizer_reward_collect: RaidRewards;
  key_turn: { xp: Numeric };
  raid_invite_renew: { code: string };
  raid_invite_copy: undefined;
  raid_heal: { response: Record<'heal' | 'cash' | 'xp', Numeric> };
  not_enough_actions: undefined;
}

type Sentence = 'key_turn' | 'invite_renewed' | 'invite_copied' | 'party_healed' | 'too_few_actions';

/** Makes a card with one sentence. Placeholders such as "%xp%" are replaced by the values. */
const sentenceCard = <Data>(key: Sentence, values: (data: Data) => object = () => ({})): InlineCard<Data> => ({
  template: 'inline_card_modal_template',
  vars(data) {
    const msg = Object.entries(values(data)).reduce(
      (text, [name, value]) => text.replace(`%${name}%`, () => `${value}`),
      ZEPLanguage.fetch(`boss_card.${key}`) as string,
    );
    return { msg_html: safeMarkup(msg) };
  },
});

export const bossCards: CardDefinitions<BossCards> = {
  boss_requirements: requirementsCard,
  power_attack: powersCard,
  raid_boss: raidKeysCard,
  raid_pass_modal: raidPassCard,
  render_raid_shop: raidShopCard,
  render_raid_intro_modal: {
    template: 'generic_modal_template',
    vars: (news, host): Frame => ({
      title: ZEPLanguage.fetch(`${news}_intro.intro_title`),
      content_html: host.markup('raid_intro_modal_generic_template', `${news}_intro`),
      buttons: [{ ...gotItButton(), title: ZEPLanguage.fetch(`${news}_intro.intro_ok_btn`) }],
    }),
  },
  raid_leaderboard_collect: rankRewardsCard,
  raid_leaderboard_reward_info: rankRewardsCard,
  raid_totalizer_reward_collect: totalizerRewardsCard,
  key_turn: sentenceCard('key_turn', ({ xp }) => ({ xp: formatFull(xp) })),
  raid_invite_renew: sentenceCard('invite_renewed', ({ code }) => ({ code })),
  raid_invite_copy: sentenceCard('invite_copied'),
  raid_heal: sentenceCard('party_healed', ({ response: { heal, cash, xp } }) => ({
    heal: formatFull(heal),
    cash: formatFull(cash),
    xp: formatFull(xp),
  })),
  not_enough_actions: sentenceCard('too_few_actions'),
};
