import type { EventData, EventOn, NoData } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import { OrrinMobile } from '../orrin';
import { highlight, type Surroundings, type Target } from './highlight';
import { Scene } from './scene';
import { OVER, STAGES } from './stages';

declare module '../../../framework/events' {
  interface AppEvents {
    /** The player has done what the stage asks, and only the screen knows. */
    updateFTUEStage: NoData;
    ftue_disable_header_footer: NoData;
    ftue_completed: NoData;
  }
  interface HomeEvents {
    ftue_completed: NoData;
  }
  interface EventChannels {
    home: HomeEvents;
  }
}

export interface HighlightOptions extends Surroundings {
  /** A mark for the analytics, that the player has come this far. */
  funnel_event?: string;
}

/** A highlight for the screen that is drawn next. */
interface PostRender {
  scope: object;
  callback(...args: unknown[]): void;
  /** Target, glow and options. Most stages leave the target to the screen, which puts it in front. */
  args: unknown[];
  /** The inventory taps the item too. */
  should_perform_click?: boolean;
}

/**
 * Leads a new player through the first steps. The game server knows the stage and names it in the player's
 * record; for each new one the screen is made to say and show the right thing.
 */
export class FTUERouter {
  framework!: Framework;
  /** The player has come to the end. */
  ftue_completed = false;
  /** What the current stage is doing. */
  scene?: Scene;
  /** The loading panel stays until it is drawn. */
  awaited_home?: Promise<void>;
  private current_key = '';
  /** A stage that an answer brings before the page is up is asked for again then. */
  private app_ready = false;
  private FTUEPostRenderObject: PostRender | false = false;

  init(framework: Framework): void {
    this.framework = framework;
    framework.subscribe(this, 'app');
  }

  handleEvent(...[event, data]: EventOn<'app'>): void {
    if (event === 'ftue_ready_to_route') this.app_ready = true;
    else if (event === 'do_ftue_route') this.doRoute(data.key, data);
    else if (event === 'updateFTUEStage') this.updateFTUEStage();
  }

  /** `from_launch` is false for the stage that an answer names. Else the page is empty and asks for its screen. */
  doRoute(stage: string, { from_launch }: Omit<EventData<'app', 'do_ftue_route'>, 'key'>): void {
    const isNew = stage !== this.current_key;
    if (!this.app_ready || (!isNew && from_launch === false)) return;
    if (isNew && this.current_key) this.doLogFunnelStage(this.current_key);
    this.current_key = stage;
    this.FTUEPostRenderObject = false;
    this.silenceHost();
    this.framework.notify('ftue_disable_header_footer', 'app');
    this.scene = new Scene(this, from_launch);
    this.scene.play(STAGES[stage] ?? OVER);
  }

  isInFtue(): boolean {
    return this.app_ready && Boolean(this.current_key);
  }

  /** Whether a lesson is going on. A stage that only the server knows has none. */
  get isTeaching(): boolean {
    return this.isInFtue() && this.current_key in STAGES;
  }

  isPast(stage: string): boolean {
    const order = Object.keys(STAGES);
    return stage in STAGES && order.indexOf(stage) < order.indexOf(this.current_key);
  }

  getCurrentStep(): string {
    return this.current_key;
  }

  /** Asks the server for the next stage. It comes in the player's record, as always. Nobody asks a second time. */
  updateFTUEStage(suppress_load_fn = false): void {
    if (!this.isInFtue()) return;
    const options = { ignore_lock: true, repeats: true, suppress_load_fn, req_id: 'FtueRouter.updateFTUEStage' };
    this.framework.qAjaxRequest(`ftue_stage_update_trigger/${this.current_key}`, options).catch(() => {});
  }

  /** What was asked for before would take the loading panel from the next screen: players went on with the old one. */
  stopWaiting(): void {
    this.framework.stopWaiting();
    this.showPage();
  }

  showPage(): void {
    this.awaited_home = undefined;
    OrrinMobile.sticky_loading = false;
    OrrinMobile.triggerLoadedFn();
  }

  // --- what the screens light

  getFTUEPostRenderObject(): PostRender | false {
    return this.FTUEPostRenderObject;
  }

  setFTUEPostRenderObject(record: PostRender | false): void {
    this.FTUEPostRenderObject = record;
  }

  /** For a screen that has just been drawn. A stage that names the element itself wants no other. */
  lightNextStep(target?: Target): void {
    if (!this.FTUEPostRenderObject) return;
    const { scope, callback, args } = this.FTUEPostRenderObject;
    callback.apply(scope, target === undefined || args.length === 3 ? args : [target, ...args]);
  }

  ftuePostStage(target: Target, glow: string, { funnel_event, ...surroundings }: HighlightOptions): void {
    highlight(target, glow, surroundings);
    if (funnel_event) this.doLogFunnelStage(funnel_event);
  }

  // --- the end

  finish(): void {
    this.ftue_completed = true;
    // The home screen asks for the first items, and who could go on before they are there never saw them.
    this.updateFTUEStage(true);
    this.current_key = '';
    this.release();
  }

  /** Header, footer and home screen open up. */
  release(): void {
    this.framework.notify('ftue_completed', 'home');
    this.framework.notify('ftue_completed', 'app');
    // What is drawn anew has lost its locks.
    this.framework.notify('main_display_changed', 'app');
  }

  destroy(): void {
    this.silenceHost();
    this.framework.unsubscribe(this);
    this.scene = undefined;
    this.app_ready = false;
    this.current_key = '';
    this.FTUEPostRenderObject = false;
  }

  private silenceHost(): void {
    const host = this.framework.fetchView('new_ftue_host_char_panel_view');
    if (host) host.close();
  }

  doLogFunnelStage(name: string): void {
    this.framework.plugin('ZEPFirebaseAnalytics', 'logEvent', ['ftue_step', { action: `ftue_step.${name}` }]);
  }
}
