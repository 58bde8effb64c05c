import type { Envelope } from '../../application/answers';
import type { InlineCard } from '../../cards/card';
import { type Frame, gotItButton } from '../../cards/frames';
import { ZEPLanguage } from '../../plugins';
import { itemTile, pictureUrlOf } from '../../shell';
import { listOf, type Numeric } from '../../views/server-values';

/** Rewards of a raid event, by rank. */
export interface RaidRewards extends Envelope {
  lang?: { title?: string; level_tier?: string; boss_name?: string };
  collect?: RankRewards[];
  completed_checkpoints?: Numeric;
  msg?: string;
}
interface RankRewards {
  cat_title?: string;
  rank?: Numeric;
  rewards?: RaidReward[];
}
interface RaidReward {
  /** Name of a set of items. */
  item_group_name?: string;
  item_group_qty?: Numeric;
  item_group?: { img: string }[];
  other_rewards?: { img: string; qty: Numeric; name: string }[];
}

const rankVars = ({ collect }: RaidRewards) =>
  listOf(collect).map(({ cat_title, rank, rewards }) => ({
    cat_title,
    rank: rank?.toString(),
    rewards: listOf(rewards).flatMap(({ item_group_name, item_group_qty, item_group, other_rewards }) =>
      item_group_name
        ? {
            pictures: listOf(item_group).map(({ img }) => ({ src: pictureUrlOf(img) })),
            ...itemTile({ src: '', name: item_group_name }),
            count: item_group_qty,
          }
        : listOf(other_rewards).map(({ name, qty, img }) => ({
            pictures: [{ src: pictureUrlOf(img) }],
            ...itemTile({ src: '', name }),
            count: qty,
          })),
    ),
  }));

const rewardListCard = (
  titleOf: (rewards: RaidRewards) => { title: string; desc?: string },
): InlineCard<RaidRewards> => ({
  template: 'generic_modal_template',
  vars: (rewards, host): Frame => ({
    ...titleOf(rewards),
    content_html: host.markup('raid_leaderboard_collect_template', 'boss_card', { ranks: rankVars(rewards) }),
    buttons: [gotItButton()],
  }),
});

/** Rewards by rank, which the player has won or can win. */
export const rankRewardsCard = rewardListCard(({ lang = {} }) => ({
  title: lang.title ?? '',
  desc: [lang.level_tier, lang.boss_name && `${lang.boss_name} ${ZEPLanguage.fetch('boss_card.raid')}`]
    .filter(Boolean)
    .join(', '),
}));

/** Rewards for the kills of all players together. */
export const totalizerRewardsCard = rewardListCard(({ completed_checkpoints = 0 }) => ({
  title: ZEPLanguage.fetch('boss_card.totalizer'),
  desc: ZEPLanguage.fetch('boss_card.completed').replace('%s', `${completed_checkpoints}`),
}));
