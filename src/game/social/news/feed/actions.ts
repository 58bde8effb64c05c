import type { Answers, Path, TextKey } from '../../../../framework/names';
import { load, OrrinMobile } from '../../../application';
import { fights, footer, giftChooser } from '../../../application/navigation/screens';
import { attackPlayer } from '../../../shell';
import { messageIn } from '../../../views/refusals';
import type { ViewEvent } from '../../../views/zep-view';
import { pathOf } from '../../paths';
import type { FeedEntry } from '../answers';
import { boostAlly } from '../boost-ally';
import { type HelpKind, helpPath, idsIn } from '../help-requests';
import { type AllyAction, showActionResult } from '../panel/news-panel-view';
import { saveAccepted } from './accepted-offers';
import type { SocialFeedView } from './social-feed-view';

/** A tapped entry of the feed. */
export interface Tapped {
  feed: SocialFeedView;
  entry: FeedEntry;
  button: JQuery;
  tap: ViewEvent;
}

interface Action {
  /** Text of the button, and the icon before it. */
  text: TextKey;
  icon?: string;
  run(tapped: Tapped): unknown;
}

/** The actions of the entries, by type. */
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
    refused: (msg) => showActionResult('Failure', 'boss_error', { msg }),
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

/** Takes a Berserker Boost that the ally offered to the whole clan. */
function takeBoost(tapped: Tapped): void {
  const path = pathOf('use_boost/attack', tapped.entry.u_id);
  if (!path) return;
  transactForAlly(tapped, 'attack_boost', path, {
    messageOf: ({ value }) => value,
    done: () => saveAccepted(tapped.entry),
  });
}

function sendGift(tapped: Tapped): void {
  const path = pathOf('send_single_gift', ...idsIn(tapped.entry.id, 2));
  if (path) transactForAlly(tapped, 'gift', path, { done: () => log('gift') });
}

/** Shows the gifts for this player, with their wishlist. */
function showWishes({ entry }: Tapped): void {
  const [, id = ''] = idsIn(entry.id, 2);
  const path = pathOf('view_profile', id);
  if (!path) return;
  load(path, ({ u_id = id }) => giftChooser().reRenderShare({ single_share_modal: true, u_id }), {
    expects: 'profile',
  });
}

function help(kind: HelpKind): Action['run'] {
  return (tapped) => {
    const path = helpPath(kind, tapped.entry.id);
    if (path) transactForAlly(tapped, kind, path);
  };
}

interface AllyTransaction<A> {
  /** Returns the message if the answer has it in an unusual field. */
  messageOf?(answer: A): string | undefined;
  /** Runs after success. */
  done?(): void;
}

/** Does something for an ally and shows the result. Even after a refusal, the entry can't be tapped again. */
function transactForAlly<P extends Path>(
  { feed, entry, button }: Tapped,
  action: AllyAction,
  path: P,
  { messageOf = messageIn, done }: AllyTransaction<Answers[P]> = {},
): void {
  const showResult = (txn: boolean, answer: Answers[P]) => {
    feed.disableEntry(entry);
    feed.parseResponse(
      action,
      { ...(answer as object), txn, msg: messageOf(answer) || messageIn(answer) },
      entry.alias,
    );
  };
  feed.transact(button, path, {
    expects: () => true,
    draw(_content, answer) {
      done?.();
      showResult(true, answer);
    },
    refused: (_msg, answer) => showResult(false, answer),
    refresh: () => feed.refresh(),
  });
}

const log = (action: AllyAction | 'boss_help'): void => OrrinMobile.logAnalyticsEvent('social_feed', { action });
