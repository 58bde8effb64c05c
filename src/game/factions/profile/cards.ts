import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { faction } from '../../application/navigation/screens';
import type { InlineCard } from '../../cards/card';
import { type Frame, gotItButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { rewardsOf } from '../../cards/progress/summaries';
import type { CardDefinitions } from '../../cards/table';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { drawRows, type Prize, safeMarkup } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf, type Numeric } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { GuildQuestPayout, GuildQuestReward } from './answers';

declare module '../../cards/table' {
  interface InlineCards extends GuildProfileCards {}
}
export interface GuildProfileCards {
  faction_auto_accept_confirm: { faction_name: string; faction_id: Numeric };
  faction_quest_reward_view: { rewards: GuildQuestReward[]; desc?: string };
  faction_quest_reward_collect_view: Omit<GuildQuestPayout, 'event_info'> & { info?: GuildQuestPayout['event_info'] };
}

// --- joining

const joinCard: InlineCard<GuildProfileCards['faction_auto_accept_confirm']> = {
  template: 'generic_modal_template',
  vars: ({ faction_name, faction_id }, host): Frame => ({
    title: faction_name,
    content_html: host.markup('inline_card_faction_auto_accept_modal', 'faction'),
    buttons: [
      { title: ZEPLanguage.fetch('faction.cancel'), class: 'grey bb_close_inline_card' },
      {
        title: ZEPLanguage.fetch('faction.join_guild'),
        class: 'ember bb_auto_join_faction_confirm',
        data: { key: 'id', value: faction_id },
      },
    ],
  }),
  taps: {
    '.bb_auto_join_faction_confirm': (host, tap) => {
      host.dismissCard();
      faction().acceptAutoJoin(tap);
    },
  },
};

// --- what quests bring

const prizeOf = ({ title, qty, image, lvl_text, show_stars }: GuildQuestReward): Prize => ({
  src: image || ZEPImageManager.getImagePath('gifts'),
  name: title,
  qty,
  note: lvl_text && flagIn(show_stars) ? `★ ${lvl_text} ★` : lvl_text,
});

const rewardsCard: InlineCard<GuildProfileCards['faction_quest_reward_view']> = {
  template: 'generic_modal_template',
  vars: ({ desc }, host): Frame => ({
    title: ZEPLanguage.fetch('faction_quest_reward_modal.title'),
    content_html: host.framework.html('faction_quest_reward_view', { desc }),
    buttons: [gotItButton()],
  }),
  drawn: (host, { rewards }) => void drawRows(host, '#card_prizes', 'PrizeRowView', [{ prizes: rewards.map(prizeOf) }]),
};

type Payout = GuildProfileCards['faction_quest_reward_collect_view'];
const ACHIEVEMENTS = '#fq_achievements_scroll_view';

const payoutCard: InlineCard<Payout> = {
  template: 'generic_modal_template',
  vars: ({ info, achievements, achievement_dots }, host): Frame => ({
    won: true,
    title: ZEPLanguage.fetch('faction.faction_quests'),
    content_html: host.markup('faction_quest_reward_modal_content_template', 'faction_quest_reward_modal', {
      done: info?.quests_complete,
      achievements: listOf(listOf(achievements).map(({ ach_data }) => ach_data)).map((achievement) => ({
        ...achievement,
        gains: rewardsOf(achievement),
      })),
      dots: listOf(achievement_dots),
    }),
    buttons: [
      {
        title: ZEPLanguage.fetch('faction_quest_reward_modal.view_quests'),
        class: 'frost view-faction-quests',
        data: { key: 'id', value: info?.faction_id ?? '' },
      },
      {
        title: ZEPLanguage.fetch('faction_quest_reward_modal.collect'),
        class: 'moss collect-faction-quest-rewards',
      },
    ],
  }),
  taps: {
    '.view-faction-quests': (host, _tap, { info }) => {
      host.dismissCard();
      faction().renderFactionExternal(info?.faction_id ?? '', false, false, true, { trigger_fq_achievements: 1 });
    },
    '.collect-faction-quest-rewards': collect,
    '.nav-dots': (_host, { currentTarget }) => {
      const card = $('.fq-achievement-cards').eq(Number(currentTarget.dataset.idx));
      OrrinMobile.scrollToLeft({ $target: card, scroll_id: ACHIEVEMENTS, duration: 500 });
    },
  },
  drawn(host, { rewards, achievement_dots }) {
    drawRows(host, '#card_prizes', 'PrizeRowView', [{ prizes: listOf(rewards).map(prizeOf) }]);
    if (listOf(achievement_dots).length < 2) return;
    const cards = $('.fq-achievement-cards').get();
    OrrinMobile.initializeNavDotsListener(
      $(ACHIEVEMENTS),
      cards.map((card) => $(card)),
    );
  },
};

function collect(host: InlineCardView, tap: ViewEvent): void {
  const text = (key: 'collected' | 'failed') => ZEPLanguage.fetch(`faction_quest_reward_modal.${key}`);
  const line = host.$('#fq_collect_failed_response');
  host.transact(tap, 'faction_quest_collect', {
    expects: 'result',
    draw() {
      line.remove();
      $(tap.currentTarget).replaceWith(host.markup('faction_quest_collected_template', 'faction_quest_reward_modal'));
      const fn = () => askInBackground('trigger_faction_quest_achievements');
      host.close_callback = host.framework.newCallback({ fn, scope: host, args: [] });
    },
    refused: (msg = text('failed')) => line.html(safeMarkup(msg)).removeClass('hide'),
    // If the reward wasn't collected, the card appears again at the next start.
    refresh: closeIfLost(host, () => host.dismissCard()),
  });
}

export const guildProfileCards: CardDefinitions<GuildProfileCards> = {
  faction_auto_accept_confirm: joinCard,
  faction_quest_reward_view: rewardsCard,
  faction_quest_reward_collect_view: payoutCard,
};
