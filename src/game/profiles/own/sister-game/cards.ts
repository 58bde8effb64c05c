import { cardFromAnswer } from '../../../cards/card-from-answer';
import type { Frame } from '../../../cards/frames';
import type { InlineCardView } from '../../../cards/inline-card-view';
import type { CardDefinitions } from '../../../cards/table';
import { ZEPLanguage } from '../../../plugins';
import { faceOf, itemTile, safeMarkup } from '../../../shell';
import { flagIn, listOf, numberIn } from '../../../views/server-values';
import { closeIfLost } from '../../../views/transactions';
import type { ViewEvent } from '../../../views/zep-view';
import type { SisterGameAnswer } from '../../answers';

declare module '../../../cards/table' {
  interface InlineCards extends SisterGameCards {}
}
export interface SisterGameCards {
  /** The card about the sister game. */
  og_modal: undefined;
}

const TABS = ['stats', 'friends', 'rewards'] as const;
const STATS = ['kills', 'days_played', 'jobs', 'fights_won', 'bounties', 'fights_lost', 'deaths'] as const;

const text = (key: (typeof TABS)[number] | (typeof STATS)[number] | 'name' | 'collected' | 'invited'): string =>
  ZEPLanguage.fetch(`sister_game_modal.${key}`);

export const sisterGameCards: CardDefinitions<SisterGameCards> = {
  og_modal: cardFromAnswer('get_kv_reward_data/', {
    template: 'generic_modal_template',
    screen: 'inline_card_og_modal',
    vars: ({ stats, friends, reward }: SisterGameAnswer, host): Frame => ({
      title: text('name'),
      content_html: host.markup('sister_game_modal_template', 'sister_game_modal', {
        tabs: TABS.map((tab) => ({ tab, title: text(tab), chosen: tab === 'stats' })),
        stats: stats && {
          facts: STATS.map((key) => ({ name: text(key), value: numberIn(stats[key]).toLocaleString('en') })),
        },
        friends: friends && {
          rows: listOf(friends.list).map((friend) => ({ ...friend, ...faceOf({ ...friend, src: friend.image }) })),
        },
        reward: reward && {
          can_collect: flagIn(reward.can_collect),
          msg: reward.msg,
          rows: listOf(reward.list).map(({ image: src = '', name, qty, atk: att, def, is_item, points }) =>
            itemTile({ src, name, qty, ...(flagIn(is_item) ? { att, def } : { note: `+${points} LP` }) }),
          ),
        },
      }),
    }),
    drawn: (host) => host.$('.alert-close').addClass('og-alert-close'),
    taps: {
      '.sister-game-modal-tab': showTab,
      '.sister-game-collect-button': collect,
      '.bb_kv_invite_friend': invite,
    },
  }),
};

function showTab(host: InlineCardView, { currentTarget }: ViewEvent): void {
  const { category = '' } = currentTarget.dataset;
  for (const tab of host.$('.sister-game-modal-tab')) tab.classList.toggle('chosen', tab === currentTarget);
  for (const part of host.$('.sister-game-modal-content-wrapper')) {
    part.classList.toggle('hide', !part.classList.contains(category));
  }
}

function collect(host: InlineCardView, tap: ViewEvent): void {
  host.transact(tap, 'collect_kv_reward/', {
    // The answer may only consist of a message.
    expects: ({ txn, msg }) => msg || (flagIn(txn) && text('collected')),
    draw: (words) => host.$('.sister-game-modal-rewards-footer').html(safeMarkup(words)),
    refresh: reopenIfLost(host),
  });
}

function invite(host: InlineCardView, tap: ViewEvent): void {
  const { currentTarget } = tap;
  host.transact(tap, `add_kv_friend/${currentTarget.dataset.uid}`, {
    expects: 'txn',
    draw: () => currentTarget.replaceWith(text('invited')),
    refresh: reopenIfLost(host),
  });
}

/** The card loads its data each time it opens. */
const reopenIfLost = (host: InlineCardView) => closeIfLost(host, () => host.render('og_modal'));
