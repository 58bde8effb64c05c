import type { EventData, EventOn, NoData } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import { highlight, type Surroundings, type Target } from './highlight';
import { Scene } from './scene';
import { NO_LESSON, STAGES } from './stages';

declare module '../../../framework/events' {
  interface AppEvents {
    /** The player has finished the current stage, which the server can't know by itself. */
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
  /** Name under which analytics logs the step when the highlight appears. */
  funnel_event?: string;
}

interface RouteOptions extends Omit<EventData<'app', 'do_ftue_route'>, 'key'> {
  /** False if the answer that named the stage opens no screen. */
  draws_screen?: boolean;
  /** Number of the request whose answer named the stage. */
  request?: number;
}

/** A highlight for the screen that is drawn next. */
interface PostRender {
  scope: object;
  callback(...args: unknown[]): void;
  /** Target, CSS class of the glow, and options. In most stages the target is missing, because the screen picks it. */
  args: unknown[];
  /** Whether the inventory also opens the highlighted item. */
  should_perform_click?: boolean;
}

/**
 * Leads a new player through the tutorial. The game server decides the stage and names it in the player's record. The
 * router then starts the scene of that stage.
 */
export class FTUERouter {
  framework!: Framework;
  /** Whether the player has finished the tutorial since the game started. */
  ftue_completed = false;
  /** The scene of the current stage. */
  scene?: Scene;
  /** The current stage. Empty before the first stage and after the last. */
  private current_key = '';
  /** Number of the request whose answer named the current stage. */
  private stageRequest = 0;
  /** Stages are ignored until the page is ready. The application then routes the current stage again. */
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

  /**
   * Starts the scene of a stage. `from_launch` is false if an answer names the stage: every answer may repeat it, so
   * only a new one counts. Otherwise the player starts the game or reloads the screen, and the scene starts over.
   *
   * Returns false if the stage is over, which means that the answer was late.
   */
  doRoute(stage: string, { from_launch, draws_screen = true, request = 0 }: RouteOptions): boolean {
    const isFromAnswer = from_launch === false;
    if (isFromAnswer && this.isOver(stage, request)) return false;
    const isNew = stage !== this.current_key;
    if (!this.app_ready || (!isNew && isFromAnswer)) return true;
    if (isNew && this.current_key) this.doLogFunnelStage(this.current_key);
    this.current_key = stage;
    if (isFromAnswer) this.stageRequest = request;
    this.ftue_completed = stage === '';
    this.FTUEPostRenderObject = false;
    this.silenceHost();
    this.framework.notify('ftue_disable_header_footer', 'app');
    const opensScreen = !isFromAnswer || (!draws_screen && stage in STAGES);
    this.scene = new Scene(this, opensScreen);
    this.scene.play(STAGES[stage] ?? NO_LESSON);
    return true;
  }

  isInFtue(): boolean {
    return this.app_ready && Boolean(this.current_key);
  }

  /** Whether the player is in a lesson. Stages that this client doesn't know have none. */
  get isTeaching(): boolean {
    return this.isInFtue() && this.current_key in STAGES;
  }

  getCurrentStep(): string {
    return this.current_key;
  }

  /** Tells the server that the current stage is done. The player's record in the answer names the next one. */
  updateFTUEStage(suppress_load_fn = false): void {
    if (!this.isInFtue()) return;
    const options = { ignore_lock: true, repeats: true, suppress_load_fn, req_id: 'FtueRouter.updateFTUEStage' };
    this.framework.qAjaxRequest(`ftue_stage_update_trigger/${this.current_key}`, options).catch(() => {});
  }

  // --- highlights

  getFTUEPostRenderObject(): PostRender | false {
    return this.FTUEPostRenderObject;
  }

  setFTUEPostRenderObject(record: PostRender | false): void {
    this.FTUEPostRenderObject = record;
  }

  /** Highlights the next step on a screen that has just been drawn: `target`, unless the stage names an element. */
  highlightNextStep(target?: Target): void {
    if (!this.FTUEPostRenderObject) return;
    const { scope, callback, args } = this.FTUEPostRenderObject;
    if (args.length === 3) callback.apply(scope, args);
    else if (target !== undefined) callback.apply(scope, [target, ...args]);
  }

  ftuePostStage(target: Target, glow: string, { funnel_event, ...surroundings }: HighlightOptions): void {
    highlight(target, glow, surroundings);
    if (funnel_event) this.doLogFunnelStage(funnel_event);
  }

  // --- the end

  finish(): void {
    this.ftue_completed = true;
    // Don't show the loading panel for this request: when it ends, it would also hide the panel that covers the page
    // until the first items arrive.
    this.updateFTUEStage(true);
    this.current_key = '';
    this.release();
  }

  /** Unlocks the header, the footer and the home screen, which then asks for the player's first items. */
  release(): void {
    this.framework.notify('ftue_completed', 'home');
    this.framework.notify('ftue_completed', 'app');
    // Locked features need their locks again: the header and the footer have been redrawn.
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

  /** The server may send players back to an earlier stage, but not with an answer from before the current one. */
  private isOver(stage: string, request: number): boolean {
    const order = Object.keys(STAGES);
    const isEarlier = order.indexOf(stage) < order.indexOf(this.current_key);
    return stage in STAGES && (this.ftue_completed || (isEarlier && request < this.stageRequest));
  }

  private silenceHost(): void {
    const host = this.framework.fetchView('new_ftue_host_char_panel_view');
    if (host) host.close();
  }

  doLogFunnelStage(name: string): void {
    this.framework.plugin('ZEPFirebaseAnalytics', 'logEvent', ['ftue_step', { action: `ftue_step.${name}` }]);
  }
}
