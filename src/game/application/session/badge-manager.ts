import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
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

/** The counts that each group of badges adds up. */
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

/** Asks the game server every few seconds what is new, and keeps the small counts on the page up to date. */
export class BadgeManager {
  framework!: Framework;
  /** Whether polling has ever begun. */
  loaded = false;
  private badge_cnts: Partial<Record<CountName, number>> = {};
  private listeners: { group: Group; callback: Callback }[] = [];
  private polled_interval?: ReturnType<typeof setTimeout>;
  /** Also counts the turns that asked nothing. */
  private poll_data_count = 0;

  init(framework: Framework): void {
    this.framework = framework;
    // An answer needn't name all counts: those of the last player would stay.
    player().on('change:u_id', () => {
      this.badge_cnts = {};
      this.updateBadges();
    });
  }

  /** Begins to poll. Offline, as a game that has just woken may be, the first poll comes a turn later. */
  loadData(): void {
    this.loaded = true;
    this.qFetchPolledData('initial');
  }

  goToSleep(): void {
    clearTimeout(this.polled_interval);
  }

  /** In place of the next poll, and of a waking just before. */
  wakeUp(): void {
    clearTimeout(this.polled_interval);
    this.polled_interval = setTimeout(() => {
      if (player().isSignedIn()) this.loadData();
    }, WAKE_DELAY);
  }

  /** One turn. Only the first poll after a pause goes out beside another request. */
  async qFetchPolledData(kind?: 'initial'): Promise<void> {
    const { framework } = this;
    const skipped = this.isPaused() || (kind !== 'initial' && !framework.isNetworkUnlocked());
    const answer = skipped ? undefined : await this.poll(kind);
    // The first poll after a pause is still to come if it was skipped.
    this.scheduleNextPoll(skipped ? kind : undefined);
    if (!answer) return;
    if (answer.top_event) framework.notify('add_to_queue', 'top_notif', buildTopNotifPayload(answer.top_event));
    this.updatePolledData(answer);
  }

  /** Any answer may bring counts; those that it leaves out stay as they are. */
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

  /** The callback runs each time after the badges of the group are drawn. */
  registerListener(group: Exclude<Group, 'footer_more'>, callback: Callback): void {
    this.listeners.push({ group, callback });
  }

  getMessageCount(): number {
    return this.badge_cnts.message_count ?? 0;
  }

  getAlertCount(): number {
    return this.badge_cnts.alliance_count ?? 0;
  }

  /** Without a player the server would end the session again, and the login form be drawn anew under their fingers. */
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

  /** The chat server knows the player by it. */
  private storeHandshake(encoded_handshake: string): void {
    if (player().get('encoded_handshake') === encoded_handshake) return;
    player().set({ encoded_handshake });
    OrrinMobile.refreshHandshake();
  }
}
