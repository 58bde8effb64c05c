import { bossList } from '../../../application/navigation/screens';
import type { InlineCard } from '../../../cards/card';
import {
  armOrContinueButtons,
  continueButton,
  drawFaceDownPrizes,
  type Frame,
  gotItButton,
  prizeCard,
  revealAllButton,
} from '../../../cards/frames';
import type { InlineCardView } from '../../../cards/inline-card-view';
import type { CardDefinitions } from '../../../cards/table';
import { ZEPImageManager, ZEPLanguage } from '../../../plugins';
import type { Prize } from '../../../shell';
import { isTruthy, listOf, type Numeric } from '../../../views/server-values';
import type { ViewEvent } from '../../../views/zep-view';
import type { RaidGamesData, RaidGamesHelp, RaidGamesReward } from './answers';
import { choiceVars } from './teams';

declare module '../../../cards/table' {
  interface InlineCards extends RaidGamesCards {}
}
export interface RaidGamesCards {
  raid_games_switch_teams_modal: RaidGamesData;
  raid_games_collected_rewards_modal: RaidGamesReward[];
  render_raid_help_modal: RaidGamesHelp;
  /** Rewards left from an earlier event. */
  raid_games_comp: { rank?: Numeric; fp?: Numeric; sp?: Numeric };
}

const text = (key: 'switch_title' | 'switch_desc' | 'rewards_title' | 'rewards_desc' | 'title' | 'help_desc') =>
  ZEPLanguage.fetch(`raid_games.${key}`);

const switchCard: InlineCard<RaidGamesData> = {
  template: 'generic_modal_template',
  vars: (games, host): Frame => ({
    title: text('switch_title'),
    content_html: host.markup('raid_games_prereg_panel_template', 'raid_games', choiceVars(games)),
  }),
  taps: {
    '.raid-games-team-panel': (_host, tap) => bossList().selectRaidGamesTeam(tap),
    '#raid_games_join_team_button': (_host, tap) => bossList().joinRaidGamesTeam(tap),
    '#raid_games_switch_team_button': (_host, tap) => bossList().enableRaidGamesTeamSwitch(tap),
  },
};

const rewardsCard = prizeCard<RaidGamesReward[]>((rewards) => ({
  title: text('rewards_title'),
  msg: text('rewards_desc'),
  prizes: listOf(rewards).map(({ reward_data: { title, qty, image = '', stats } }) => ({
    src: image,
    name: title,
    qty,
    att: stats?.atk,
    def: stats?.def,
  })),
  buttons: armOrContinueButtons(),
}));

const helpCard: InlineCard<RaidGamesHelp> = {
  template: 'generic_modal_template',
  vars: ({ blog_post_url = '', help_lang }, host): Frame => ({
    title: text('title'),
    desc: text('help_desc'),
    content_html: host.markup('raid_help_modal_content_template', 'raid_games', {
      // Other kinds of addresses, such as "javascript:", could run code.
      url: /^https?:/.test(blog_post_url) && blog_post_url,
      bullets: help_lang?.bullets,
    }),
    buttons: [gotItButton()],
  }),
  taps: { '.web-page-url': openPage },
};

const owedCard: InlineCard<RaidGamesCards['raid_games_comp']> = {
  template: 'generic_modal_template',
  vars: ({ rank }, host): Frame => ({
    won: true,
    title: ZEPLanguage.fetch('raid_games.comp_title'),
    omit_close_button: true,
    content_html: host.markup('raid_games_comp_modal_template', 'raid_games', { rank }),
    buttons: [revealAllButton(), continueButton('frost')],
  }),
  drawn(host, { fp, sp }) {
    const prizes: Prize[] = [
      ...(isTruthy(fp)
        ? [{ src: picture('coin'), name: ZEPLanguage.fetch('global.credit_long'), qty: fp, rarity: 'legendary' }]
        : []),
      ...(isTruthy(sp)
        ? [{ src: picture('skill'), name: ZEPLanguage.fetch('card.skill_point_plural'), qty: sp, rarity: 'rare' }]
        : []),
    ];
    drawFaceDownPrizes(host, '#raid_games_owed', prizes);
  },
};

const picture = (name: 'coin' | 'skill'): string => ZEPImageManager.getImagePath(name);

function openPage({ framework }: InlineCardView, { currentTarget }: ViewEvent): void {
  framework.openWebPage(currentTarget.dataset.url ?? '');
}

export const raidGamesCards: CardDefinitions<RaidGamesCards> = {
  raid_games_switch_teams_modal: switchCard,
  raid_games_collected_rewards_modal: rewardsCard,
  render_raid_help_modal: helpCard,
  raid_games_comp: owedCard,
};
