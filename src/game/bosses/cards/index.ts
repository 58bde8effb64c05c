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
import { type RaidRewards, ranksCard, totalizerCard } from './reward-lists';

declare module '../../cards/table' {
  interface InlineCards extends BossCards {}
}
export interface BossCards {
  boss_requirements: Requirement[];
  power_attack: SpecialAttacks;
  raid_boss: undefined;
  raid_pass_modal: Partial<RaidPassData>;
  render_raid_shop: OpenRaidShop;
  /** What is new beside the raids. */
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

/** A sentence with values in the places of their names: "%xp%". */
const says = <Data>(key: Sentence, values: (data: Data) => object = () => ({})): InlineCard<Data> => ({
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
  raid_leaderboard_collect: ranksCard,
  raid_leaderboard_reward_info: ranksCard,
  raid_totalizer_reward_collect: totalizerCard,
  key_turn: says('key_turn', ({ xp }) => ({ xp: formatFull(xp) })),
  raid_invite_renew: says('invite_renewed', ({ code }) => ({ code })),
  raid_invite_copy: says('invite_copied'),
  raid_heal: says('party_healed', ({ response: { heal, cash, xp } }) => ({
    heal: formatFull(heal),
    cash: formatFull(cash),
    xp: formatFull(xp),
  })),
  not_enough_actions: says('too_few_actions'),
};
