import type { EventOn } from '../../framework/events';
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { AdvertisingInfo, BranchAttribution } from '../../platform/reports';

const MILESTONES = {
  ATTRIBUTION_EVENT_TUTORIAL_COMPLETE: 'COMPLETE_TUTORIAL',
  ATTRIBUTION_EVENT_LEVEL_UP: 'ACHIEVE_LEVEL',
  ATTRIBUTION_EVENT_UNLOCK_ACHIEVEMENT: 'UNLOCK_ACHIEVEMENT',
  ATTRIBUTION_EVENT_OPEN_DELAYED: 'OPEN_DELAYED',
} as const;

/** Tells the attribution service of the player's way into the game, and the game of the link that led there. */
class Attribution {
  framework!: Framework;
  private branch?: BranchAttribution;
  private advertisingId: string | false = false;

  init(framework: Framework): void {
    this.framework = framework;
    this.branch = platform.branch;
    framework.subscribe(this, 'system');
    this.askAdvertisingId();
    this.startTracking('branch_boot_initialized');
  }

  /** A value that isn't a record travels as the field `value` of one. */
  trackEvent(key: keyof typeof MILESTONES, value?: unknown): void {
    const { branch, framework } = this;
    const event = MILESTONES[key];
    if (!branch || !event) return;
    const data = typeof value === 'object' || value === undefined ? (value ?? undefined) : { value };
    const said = `ZEPAttribution :: Branch Track Event ${event}`;
    branch.trackEvent(event, data).then(
      () => framework.log(data ? `${said} ${JSON.stringify(data)}` : said),
      () => {},
    );
  }

  /** False until the device has answered. */
  getAdvertisingId(): string | false {
    return this.advertisingId;
  }

  /** Whether the player lets the app track. */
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

  /** The notice makes the game follow a waiting link. */
  private async startTracking(notice: 'branch_boot_initialized' | 'branch_resume_initialized'): Promise<void> {
    const { branch, framework } = this;
    if (!branch) return;
    branch.setIdentity(platform.device?.uuid ?? '');
    const session = await branch.startTracking().catch(() => undefined);
    if (!session) return;
    framework.log(`ZEPAttribution :: Initialized Branch with response ${JSON.stringify(session)}`);
    const link = session['+non_branch_link'] || session['~referring_link'];
    if (link) window.handleOpenURL?.(link, session);
    framework.notify(notice, 'app');
  }

  private async askAdvertisingId(): Promise<void> {
    const info = await platform.advertisingId?.info().catch(() => undefined);
    if (!info) return;
    const { source, id } = chooseId(info);
    this.advertisingId = id ?? false;
    this.framework.log(`ZEPAttribution :: Attribution uid from ${source} ${id}`);
  }
}

/** The advertising identifiers are only for players who let themselves be tracked. */
function chooseId({ trackingLimited, idfa, aaid }: AdvertisingInfo): { source: string; id?: string } {
  if (!trackingLimited && idfa) return { source: 'idfa', id: idfa };
  if (!trackingLimited && aaid) return { source: 'aaid', id: aaid };
  return { source: 'uuid', id: platform.device?.uuid };
}

export const ZEPAttribution = new Attribution();
