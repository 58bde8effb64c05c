import type { Texts } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { host } from '../navigation/screens';
import { OrrinMobile } from '../orrin';
import type { FTUERouter, HighlightOptions } from './ftue-router';
import type { Stage } from './stages';

type HostText = Exclude<Texts['user_ftue'], 'next_button'>;

const GLOW = 'ftue-yellow-glow-highlight';

export interface NextHighlight extends HighlightOptions {
  /** Left out where the screen knows it: the first of its list. */
  target?: string;
  glow?: string;
  /** The inventory taps the item too. */
  should_perform_click?: boolean;
}

/** What "%s" in a text stands for. */
const ICONS: Partial<Record<HostText, string>> = {
  skill_1: '<i class="icon-skill text-gold"></i>',
  inventory_gift_1: '<i class="icon-credit text-favor"></i>',
};

/**
 * A stage being played, with the steps that the stage table is written in. Once the next stage has begun,
 * a step of this one never settles, so that nothing follows it.
 */
export class Scene {
  /** Settles when the home screen is drawn, if the stage has opened it. */
  drawn: Promise<void> = Promise.resolve();

  constructor(
    readonly router: FTUERouter,
    private readonly from_launch?: boolean,
  ) {}

  /** Else the player has come from the stage before, by their own taps. */
  get atStart(): boolean {
    return this.from_launch !== false;
  }

  play({ on = (scene) => scene.home(), always, lights, story }: Stage): void {
    if (lights) this.lightNext(lights);
    if (always || this.atStart) {
      this.router.stopWaiting();
      this.drawn = begin(() => on(this));
    }
    begin(() => story?.(this));
  }

  home(): Promise<void> {
    return this.until((drawn) => {
      const done = OrrinMobile.framework.newCallback({ fn: drawn, scope: this, args: [] });
      // Else a request that ends meanwhile would take the loading panel away.
      OrrinMobile.sticky_loading = true;
      const { router } = this;
      const home = OrrinMobile.launchHomeScreen(done);
      router.awaited_home = home;
      home.finally(() => {
        if (router.awaited_home === home) router.showPage();
      });
    });
  }

  /** Settles when the last text is tapped away. */
  async host(keys: HostText[], funnel_event?: string): Promise<void> {
    const texts = keys.map((key) => ZEPLanguage.fetch(`user_ftue.${key}`).replace('%s', ICONS[key] ?? ''));
    await this.until((heard) => host().render(texts, heard));
    if (funnel_event) this.router.doLogFunnelStage(funnel_event);
  }

  pause(milliseconds: number): Promise<void> {
    return this.until((over) => setTimeout(over, milliseconds));
  }

  /** Leaves one thing to tap on the home screen. */
  lightAtHome(target: string, options?: HighlightOptions): void {
    this.router.ftuePostStage(target, GLOW, { darken: ['#home_content'], ...options });
  }

  lightNext({ target, glow = GLOW, should_perform_click, ...options }: NextHighlight): void {
    const { router } = this;
    const args = target ? [target, glow, options] : [glow, options];
    router.setFTUEPostRenderObject({ scope: router, callback: router.ftuePostStage, args, should_perform_click });
  }

  private until(begin: (done: () => void) => void): Promise<void> {
    return new Promise((resolve) => {
      begin(() => {
        if (this.router.scene === this) resolve();
      });
    });
  }
}

/** Begins at once. A failure must not keep the answer that brought the stage from the player's record. */
async function begin(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    OrrinMobile.framework.err('FTUERouter :: A stage failed', { error });
  }
}
