import { OrrinMobile } from '../../../application';
import { bossList } from '../../../application/navigation/screens';
import type { InlineCard } from '../../../cards/card';
import { armOrContinueButtons, continueButton, type Frame, prizeCard } from '../../../cards/frames';
import type { InlineCardView } from '../../../cards/inline-card-view';
import type { CardDefinitions } from '../../../cards/table';
import { ZEPLanguage } from '../../../plugins';
import { itemTile, type Prize } from '../../../shell';
import { drawCard } from '../../../shell/cards';
import { listOf, type Numeric, numberIn } from '../../../views/server-values';
import type { ViewEvent } from '../../../views/zep-view';
import { rewardAmounts } from '../../symbols';
import type { FactionRaidBrackets, FactionRaidReward } from './answers';
import type { Placement } from './placement';

declare module '../../../cards/table' {
  interface InlineCards extends GuildRaidCards {}
}
export interface GuildRaidCards {
  render_faction_raid_leaderboard_reward_info: FactionRaidBrackets;
  render_faction_raid_summon_bank_info: { bank_count: Numeric };
  render_faction_raid_collect_reward_modal: Placement;
  render_faction_raid_collected_reward_modal: Placement;
}

// --- information

const bracketsCard: InlineCard<FactionRaidBrackets> = {
  template: 'generic_modal_template',
  vars: ({ bracket_tiers, desc, faction_raid }, host): Frame => ({
    title: ZEPLanguage.fetch('guild_raids.guild_raid'),
    desc: ZEPLanguage.fetch('guild_raids.brackets_title'),
    content_html: host.markup('guild_raid_brackets_template', 'guild_raids', {
      desc,
      has_faction: faction_raid?.has_faction,
      bracket: faction_raid?.leaderboard_data?.bracket,
      tiers: Object.entries(bracket_tiers ?? {}).map(([key, { range, rewards }]) => ({
        number: Number(key) + 1,
        range,
        rewards: listOf(rewards).flatMap(tileOf),
      })),
    }),
    buttons: [
      { title: ZEPLanguage.fetch('guild_raids.view_leaderboard'), class: 'frost view-faction-raid-leaderboard' },
    ],
  }),
  taps: {
    '.view-faction-raid-leaderboard': (host) => {
      host.dismissCard();
      bossList().showFactionRaidFullLeaderboard();
    },
  },
};

const tileOf = ({ display_data }: FactionRaidReward) =>
  display_data ? [itemTile({ ...display_data, src: display_data.image })] : [];

const coinsCard: InlineCard<{ bank_count: Numeric }> = {
  template: 'generic_modal_template',
  vars: ({ bank_count }, host): Frame => ({
    title: ZEPLanguage.fetch('guild_raids.guild_raid'),
    desc: ZEPLanguage.fetch('guild_raids.coins_title'),
    content_html: host.markup('guild_raid_coins_template', 'guild_raids', {
      count: `${bank_count}`,
      has_coins: numberIn(bank_count) > 0,
    }),
    buttons: [continueButton('ember')],
  }),
};

// --- rewards

const ordinal = (rank: Numeric = ''): string => `${rank}${OrrinMobile.getOrdinalSuffix(numberIn(rank))}`;

/** Returns whether a reward is an item. Points are shown separately. */
const isItem = ({ type }: FactionRaidReward): boolean => type !== 'sp' && type !== 'fp';

function prizesOf({ achievement_data, reward_data }: Placement): Prize[] {
  const items = reward_data.filter(isItem).flatMap(tileOf);
  if (!achievement_data) return items;
  const { image: src, name, title } = achievement_data;
  return [{ src, name: title || name, note: title && name, best: true, rarity: 'legendary' }, ...items];
}

const placeCard = (isCollected: boolean): InlineCard<Placement> => ({
  ...prizeCard<Placement>((placement) => {
    const { rank, bracket_id, kills, achievement_data } = placement;
    return {
      title: ZEPLanguage.fetch('guild_raids.placed').replace('%s', ordinal(rank)),
      msg: ZEPLanguage.fetch('guild_raids.in_bracket').replace('%s', `${bracket_id ?? ''}`),
      collected: isCollected,
      facts: [{ value: kills ?? 0, name: ZEPLanguage.fetch('guild_raids.total_kills') }],
      gains: rewardAmounts(achievement_data ?? {}),
      prizes: prizesOf(placement),
      buttons: isCollected
        ? armOrContinueButtons()
        : [
            {
              title: ZEPLanguage.fetch('card.collect_reward_plural'),
              class: 'moss',
              id: 'bb_faction_raid_collect_reward',
            },
          ],
    };
  }),
  taps: { '#bb_faction_raid_collect_reward': collect },
});
const collectedCard = placeCard(true);

function collect(host: InlineCardView, tap: ViewEvent, placement: Placement): void {
  host.transact(tap, 'collect_faction_raid_reward', {
    draw: () => drawCard(host, collectedCard, placement),
    refresh: () => bossList().refresh(),
  });
}

export const guildRaidCards: CardDefinitions<GuildRaidCards> = {
  render_faction_raid_leaderboard_reward_info: bracketsCard,
  render_faction_raid_summon_bank_info: coinsCard,
  render_faction_raid_collect_reward_modal: placeCard(false),
  render_faction_raid_collected_reward_modal: collectedCard,
};
