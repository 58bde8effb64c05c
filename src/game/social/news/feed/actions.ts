import type { Answers, Path, TextKey } from '../../../../framework/names';
import { load, OrrinMobile } from '../../../application';
import { fights, footer, giftChooser } from '../../../application/navigation/screens';
import { attackPlayer } from '../../../shell';
import { messageIn } from '../../../views/refusals';
import type { ViewEvent } from '../../../views/zep-view';
import { pathOf } from '../../paths';
import type { FeedEntry } from '../answers';
import { boostAlly } from '../boost-ally';
import { type Call, helpPath, idsIn } from '../calls';
import { type Deed, tellResult } from '../panel/news-panel-view';
import { keepAccepted } from './accepted-offers';
import type { SocialFeedView } from './social-feed-view';

/** An entry that the player has tapped. */
export interface Tapped {
  feed: SocialFeedView;
  entry: FeedEntry;
  button: JQuery;
  tap: ViewEvent;
}

interface Action {
  /** What its button says, and a sign before it. */
  text: TextKey;
  icon?: string;
  run(tapped: Tapped): unknown;
}

/** What a tap on an entry does, by its type. */
export const ACTIONS: Partial<Record<string, Action>> = {
  'attack-help': { text: 'social.attack', run: attack },
  'attack-user': { text: 'social.attack', run: attack },
  'boss-view': { text: 'social.join', run: joinBattle },
  'request-boost': { text: 'social.send', run: sendBoost },
  boost: { text: 'social.take', icon: 'boosts', run: takeBoost },
  'contract-help': { text: 'social.join', run: help('contract') },
  'quest-help': { text: 'social.help', run: help('quest') },
  'punch-help': { text: 'social.help', icon: 'slap', run: help('punch') },
  'minigame-help': { text: 'social.help', run: help('minigame') },
  'gift-send': { text: 'social.give', icon: 'gifts', run: sendGift },
  'gift-wishlist-send': { text: 'social.give', icon: 'gifts', run: showWishes },
  'view-profile': { text: 'social.view', run: ({ feed, entry }) => feed.viewProfile(entry, entry.id) },
  'user-profile': { text: 'social.view', run: () => footer().navProfile() },
};

function attack({ feed, entry, button }: Tapped): void {
  attackPlayer(feed, button, idsIn(entry.id)[0]);
}

function joinBattle({ entry }: Tapped): void {
  const path = pathOf('do_load_boss_new', ...idsIn(entry.id, 3));
  if (!path) return;
  const show = (answer: Answers[`do_load_boss_new/${string}`]) => {
    fights().loadBossBattle(answer, 'boss_battle_news_response_view');
    log('boss_help');
  };
  load(`${path}/`, (_boss, answer) => show(answer), {
    expects: 'boss',
    refused: (msg) => tellResult('Failure', 'boss_error', { msg }),
  });
}

function sendBoost({ feed, entry, tap }: Tapped): void {
  const { energy_type, stamina_type } = OrrinMobile.framework.config('boosts_settings');
  const done = (isSent: boolean) => {
    if (isSent) log('boost');
    feed.disableEntry(entry);
  };
  boostAlly(feed, tap, entry.act?.key === 'stamina' ? stamina_type : energy_type, entry, done, () => feed.refresh());
}

/** From an offer to the whole clan. */
function takeBoost(tapped: Tapped): void {
  const path = pathOf('use_boost/attack', tapped.entry.u_id);
  if (!path) return;
  settle(tapped, 'attack_boost', path, {
    wordsOf: ({ value }) => value,
    done: () => keepAccepted(tapped.entry),
  });
}

function sendGift(tapped: Tapped): void {
  const path = pathOf('send_single_gift', ...idsIn(tapped.entry.id, 2));
  if (path) settle(tapped, 'gift', path, { done: () => log('gift') });
}

/** All that they wish for, to choose from. */
function showWishes({ entry }: Tapped): void {
  const [, id = ''] = idsIn(entry.id, 2);
  const path = pathOf('view_profile', id);
  if (!path) return;
  load(path, ({ u_id = id }) => giftChooser().reRenderShare({ single_share_modal: true, u_id }), {
    expects: 'profile',
  });
}

function help(call: Call): Action['run'] {
  return (tapped) => {
    const path = helpPath(call, tapped.entry.id);
    if (path) settle(tapped, call, path);
  };
}

interface Settling<A> {
  /** Where the words aren't in the usual place. */
  wordsOf?(answer: A): string | undefined;
  /** After a yes. */
  done?(): void;
}

/** Does something for an ally and tells what came of it. The entry is done with, whatever that was. */
function settle<P extends Path>(
  { feed, entry, button }: Tapped,
  deed: Deed,
  path: P,
  { wordsOf = messageIn, done }: Settling<Answers[P]> = {},
): void {
  const tell = (txn: boolean, answer: Answers[P]) => {
    feed.disableEntry(entry);
    feed.parseResponse(deed, { ...(answer as object), txn, msg: wordsOf(answer) || messageIn(answer) }, entry.alias);
  };
  feed.transact(button, path, {
    expects: () => true,
    draw(_yes, answer) {
      done?.();
      tell(true, answer);
    },
    refused: (_msg, answer) => tell(false, answer),
    refresh: () => feed.refresh(),
  });
}

const log = (action: Deed | 'boss_help'): void => OrrinMobile.logAnalyticsEvent('social_feed', { action });
