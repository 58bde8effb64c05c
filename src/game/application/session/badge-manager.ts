import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import type { EventOn } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import { askInBackground } from '../../views/requests';
import type { CountName, PolledData } from '../answers';
import { OrrinMobile } from '../orrin';
import { player } from './player';
import { buildTopNotifPayload } from './top-notices';

declare module '../../../framework/names' {
  interface SharedObjects {
    badges: BadgeManager;
  }
}

/** The counts that are added up in each group of badges. */
const GROUPS = {
  alerts: ['alliance_count'],
  news: ['feed_count', 'updates_count', 'history_count'],
  messages: ['message_count'],
  faction: ['faction_count'],
  footer_more: ['faction_count', 'message_count'],
} satisfies Record<string, CountName[]>;
type Group = keyof typeof GROUPS;

const MAX_SHOWN = 99;
const WAKE_DELAY = 500;

/** Polls the game server every few seconds and keeps the badges on the page up to date. */
export class BadgeManager {
  framework!: Framework;
  /** Whether polling has started. */
  loaded = false;
  private badge_cnts: Partial<Record<CountName, number>> = {};
  private listeners: { group: Group; callback: Callback }[] = [];
  private polled_interval?: ReturnType<typeof setTimeout>;
  /** Number of polls, including those that were skipped. */
  private poll_data_count = 0;

  init(framework: Framework): void {
    this.framework = framework;
    framework.subscribe(this, 'app');
  }

  handleEvent(...[event]: EventOn<'app'>): void {
    if (event !== 'session_over') return;
    // Answers may contain only some of the counts, so those of this player would stay.
    this.badge_cnts = {};
    this.updateBadges();
  }

  /**
   * Starts polling. If the game is still offline, as it may be after waking up, the first poll comes one interval
   * later.
   */
  loadData(): void {
    this.loaded = true;
    this.qFetchPolledData('initial');
  }

  goToSleep(): void {
    clearTimeout(this.polled_interval);
  }

  /** Polls again soon, instead of at the next interval. */
  wakeUp(): void {
    clearTimeout(this.polled_interval);
    this.polled_interval = setTimeout(() => {
      if (player().isSignedIn()) this.loadData();
    }, WAKE_DELAY);
  }

  /**
   * Polls once and schedules the next poll. Only the first poll after a pause is sent while another request is running.
   */
  async qFetchPolledData(kind?: 'initial'): Promise<void> {
    const { framework } = this;
    const skipped = this.isPaused() || (kind !== 'initial' && !framework.isNetworkUnlocked());
    const answer = skipped ? undefined : await this.poll(kind);
    // If this poll was skipped, the next one is the first after the pause.
    this.scheduleNextPoll(skipped ? kind : undefined);
    if (!answer) return;
    if (answer.top_event) framework.notify('add_to_queue', 'top_notif', buildTopNotifPayload(answer.top_event));
    this.updatePolledData(answer);
  }

  /** Applies the counts of an answer. Missing ones keep their value. */
  updatePolledData(answer: PolledData | false): void {
    const { notifications, encoded_handshake } = answer || {};
    for (const [name, value] of Object.entries(notifications ?? {})) {
      const count = Number.parseInt(String(value), 10);
      if (!Number.isNaN(count)) this.badge_cnts[name as CountName] = count;
    }
    if (encoded_handshake) this.storeHandshake(encoded_handshake);
    this.updateBadges();
  }

  updateBadges(): void {
    const targets = this.framework.config('badge.targets');
    for (const [group, names] of Object.entries(GROUPS)) {
      const elements = targets.filter(({ tracks }) => tracks === group).map(({ dom_el }) => dom_el);
      if (!elements.length) continue;
      const sum = names.reduce((total, name) => total + (this.badge_cnts[name] ?? 0), 0);
      $(elements.join())
        .text(sum > MAX_SHOWN ? `${MAX_SHOWN}+` : sum)
        .toggleClass('hide', sum <= 0);
      for (const listener of this.listeners) if (listener.group === group) listener.callback.execute();
    }
  }

  /** Runs the callback each time the badges of the group have been updated. */
  registerListener(group: Exclude<Group, 'footer_more'>, callback: Callback): void {
    this.listeners.push({ group, callback });
  }

  getMessageCount(): number {
    return this.badge_cnts.message_count ?? 0;
  }

  getAlertCount(): number {
    return this.badge_cnts.alliance_count ?? 0;
  }

  /**
   * Returns whether polls are skipped. Without a player, the server would end the session and the login form would be
   * drawn again while somebody is typing.
   */
  private isPaused(): boolean {
    return !player().isSignedIn() || OrrinMobile.isSleeping();
  }

  private poll(kind?: 'initial'): Promise<PolledData | undefined> {
    const first = kind === 'initial' ? 1 : 0;
    const alternating = (this.poll_data_count + 1) % 2;
    const options = { dont_track: true, req_id: 'BadgeManager.qFetchPolledData' };
    return askInBackground(`get_polled_data/0/0/${first}/${alternating}`, options);
  }

  private scheduleNextPoll(kind?: 'initial'): void {
    const { framework } = this;
    if (framework.config('env') === 'dev' && framework.config('framework.surpress_auto_updates') === 'true') {
      framework.log('BadgeManager :: Skipping Auto Updates  (news, messages)');
      return;
    }
    this.poll_data_count += 1;
    clearTimeout(this.polled_interval);
    this.polled_interval = setTimeout(() => this.qFetchPolledData(kind), framework.config('badge.poll_interval'));
  }

  /** Stores the code that identifies the player to the chat server. */
  private storeHandshake(encoded_handshake: string): void {
    if (player().get('encoded_handshake') === encoded_handshake) return;
    player().set({ encoded_handshake });
    OrrinMobile.refreshHandshake();
  }
}
