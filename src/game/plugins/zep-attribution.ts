import type { EventOn } from '../../framework/events';
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { AdvertisingInfo, BranchAttribution } from '../../platform/reports';

const EVENT_NAMES = {
  ATTRIBUTION_EVENT_TUTORIAL_COMPLETE: 'COMPLETE_TUTORIAL',
  ATTRIBUTION_EVENT_LEVEL_UP: 'ACHIEVE_LEVEL',
  ATTRIBUTION_EVENT_UNLOCK_ACHIEVEMENT: 'UNLOCK_ACHIEVEMENT',
  ATTRIBUTION_EVENT_OPEN_DELAYED: 'OPEN_DELAYED',
} as const;

/** Reports to the attribution service how players come into the game, and passes on the link that opened it. */
class Attribution {
  framework!: Framework;
  private branch?: BranchAttribution;
  private advertisingId: string | false = false;

  init(framework: Framework): void {
    this.framework = framework;
    this.branch = platform.branch;
    framework.subscribe(this, 'system');
    this.loadAdvertisingId();
    this.startTracking('branch_boot_initialized');
  }

  /** Sends an event. A value that isn't an object is sent as `{ value }`. */
  trackEvent(key: keyof typeof EVENT_NAMES, value?: unknown): void {
    const { branch, framework } = this;
    const event = EVENT_NAMES[key];
    if (!branch || !event) return;
    const data = typeof value === 'object' || value === undefined ? (value ?? undefined) : { value };
    const message = `ZEPAttribution :: Branch Track Event ${event}`;
    branch.trackEvent(event, data).then(
      () => framework.log(data ? `${message} ${JSON.stringify(data)}` : message),
      () => {},
    );
  }

  /** Returns false until the device has provided the id. */
  getAdvertisingId(): string | false {
    return this.advertisingId;
  }

  /** Returns whether the player allows tracking. */
  async qGetTrackingStatus(): Promise<boolean> {
    if (!this.branch) return false;
    return this.branch.trackingStatus().then(
      () => true,
      () => false,
    );
  }

  handleEvent(...[event]: EventOn<'system'>): void {
    if (event === 'app_activating') this.startTracking('branch_resume_initialized');
  }

  /** Starts a session and stores the link that opened the app. The event then makes the game follow the link. */
  private async startTracking(event: 'branch_boot_initialized' | 'branch_resume_initialized'): Promise<void> {
    const { branch, framework } = this;
    if (!branch) return;
    branch.setIdentity(platform.device?.uuid ?? '');
    const session = await branch.startTracking().catch(() => undefined);
    if (!session) return;
    framework.log(`ZEPAttribution :: Initialized Branch with response ${JSON.stringify(session)}`);
    const link = session['+non_branch_link'] || session['~referring_link'];
    if (link) window.handleOpenURL?.(link, session);
    framework.notify(event, 'app');
  }

  private async loadAdvertisingId(): Promise<void> {
    const info = await platform.advertisingId?.info().catch(() => undefined);
    if (!info) return;
    const { source, id } = chooseId(info);
    this.advertisingId = id ?? false;
    this.framework.log(`ZEPAttribution :: Attribution uid from ${source} ${id}`);
  }
}

/** Chooses the id of the player. Advertising ids are only used if the player allows tracking. */
function chooseId({ trackingLimited, idfa, aaid }: AdvertisingInfo): { source: string; id?: string } {
  if (!trackingLimited && idfa) return { source: 'idfa', id: idfa };
  if (!trackingLimited && aaid) return { source: 'aaid', id: aaid };
  return { source: 'uuid', id: platform.device?.uuid };
}

export const ZEPAttribution = new Attribution();
