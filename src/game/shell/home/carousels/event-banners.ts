import type { Framework } from '../../../../framework/index';
import { OrrinMobile, player } from '../../../application';
import { now } from '../../../application/formatting/clock';
import { askInBackground } from '../../../views/requests';
import { flagIn, listOf, type Numeric, numberIn } from '../../../views/server-values';
import type { BannerRecord, CarouselData } from './answers';

/** Time after which the banners are loaded again. */
const MAX_AGE_MS = 600000;

/** Details that an event shows on its banner besides the time. */
interface EventDetails {
  raid_id?: number | string;
  event_info?: string;
}

export interface RunningEvent extends EventDetails {
  /** End of the event, in seconds since 1970. */
  end: number;
}

/** Loads the server's banners and the running events. */
export class EventBanners {
  banners: BannerRecord[] = [];
  /** Running events by their name, or by the id of their banner. */
  readonly events = new Map<string, RunningEvent>();
  private loadedAt = 0;
  /** Id of the player whose banners these are. Another player may sign in on this device. */
  private loadedFor?: number;
  private loading?: Promise<boolean>;

  isFresh(): boolean {
    return Date.now() - this.loadedAt < MAX_AGE_MS && this.loadedFor === player().get('u_id');
  }

  /** Loads the banners, and returns whether that succeeded. Calls share the request that is already running. */
  load(framework: Framework): Promise<boolean> {
    this.loading ??= this.fetch(framework).finally(() => {
      this.loading = undefined;
    });
    return this.loading;
  }

  private async fetch(framework: Framework): Promise<boolean> {
    const reason = this.loadedAt ? 'is > 10 minutes old. Refreshing...' : 'has not been loaded yet';
    framework.log(`CarouselView :: Data ${reason}`);
    const options = { repeats: true, dont_track: true, req_id: 'CarouselView.fetchData' };
    const data = await askInBackground('get_carousel_data/', options);
    if (data === undefined) return false;
    this.loadedAt = Date.now();
    this.loadedFor = player().get('u_id');
    this.store(framework, data ?? {});
    return true;
  }

  /** Replaces all banners. */
  replace(banners: BannerRecord[]): void {
    this.banners = banners;
    for (const { class_id, time } of banners) this.addEvent(class_id, time);
  }

  remove(name: string): void {
    this.banners = this.banners.filter(({ class_id }) => !class_id.includes(name));
  }

  private store(framework: Framework, { promo, raid, blitz, battle_royale, battle_pass }: CarouselData): void {
    this.banners = listOf(promo).filter(({ class_id }) => class_id);
    this.events.clear();
    this.addEvent('raid', raid?.time, { raid_id: raid?.raid_id });
    if (blitz && flagIn(blitz.is_active)) this.addEvent('bounty_blitz', blitz.time);
    if (battle_royale && flagIn(battle_royale.show_timer) && canJoinRoyale(framework))
      this.addEvent('battle_royale', battle_royale.time);
    if (battle_pass?.custom) this.addEvent('battle_pass', battle_pass.time, battle_pass.custom);
  }

  /** Adds an event. The end time of an event that is still running doesn't change. */
  private addEvent(name: string, time: Numeric | undefined, details?: EventDetails): void {
    const { end = 0 } = this.events.get(name) ?? {};
    const seconds = numberIn(time);
    if (seconds && end <= now()) this.events.set(name, { ...details, end: now() + Math.trunc(seconds) });
  }
}

function canJoinRoyale(framework: Framework): boolean {
  const { minimum_version } = framework.config('battle_royale_config');
  return OrrinMobile.compareVersions(framework.config('version'), minimum_version) !== -1;
}
