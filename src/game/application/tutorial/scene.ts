import type { Texts } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { host } from '../navigation/screens';
import { OrrinMobile } from '../orrin';
import type { FTUERouter, HighlightOptions } from './ftue-router';
import type { Stage } from './stages';

type HostText = Exclude<Texts['user_ftue'], 'next_button'>;

const GLOW = 'ftue-yellow-glow-highlight';

export interface NextHighlight extends HighlightOptions {
  /** Selector of the element. Left out if the screen picks it, for example the first row of its list. */
  target?: string;
  glow?: string;
  /** Whether the inventory also opens the highlighted item. */
  should_perform_click?: boolean;
}

/** Icons that replace "%s" in the host's texts. */
const ICONS: Partial<Record<HostText, string>> = {
  skill_1: '<i class="icon-skill text-gold"></i>',
  inventory_gift_1: '<i class="icon-credit text-favor"></i>',
};

/**
 * Plays one stage. Its methods are the steps that the table of stages is written in. When another stage begins, the
 * running step never settles, so the rest of this stage doesn't happen.
 */
export class Scene {
  /** Settles when the screen that the stage has opened is there, or at once if it has opened none. */
  drawn: Promise<void> = Promise.resolve();

  constructor(
    readonly router: FTUERouter,
    /** Whether the scene has to open the stage's screen, as after a start of the game. Otherwise the player is there. */
    readonly atStart: boolean,
  ) {}

  play({ on = (scene) => scene.home(), always, lights, story }: Stage): void {
    if (lights) this.lightNext(lights);
    if (always || this.atStart) {
      // Earlier requests would hide the loading panel before this screen is drawn.
      OrrinMobile.stopLoading();
      this.drawn = begin(() => on(this));
    }
    begin(() => story?.(this));
  }

  home(): Promise<void> {
    return this.until((drawn) => {
      const release = OrrinMobile.holdLoading();
      const show = () => {
        // The next step may load something, too. Released after that, the panel would hide too early.
        release();
        drawn();
      };
      const done = OrrinMobile.framework.newCallback({ fn: show, scope: this, args: [] });
      OrrinMobile.launchHomeScreen(done).finally(release);
    });
  }

  /** Lets the host speak. Settles when the player has tapped the last text away. */
  async host(keys: HostText[], funnel_event?: string): Promise<void> {
    const texts = keys.map((key) => ZEPLanguage.fetch(`user_ftue.${key}`).replace('%s', ICONS[key] ?? ''));
    await this.until((done) => host().render(texts, done));
    if (funnel_event) this.router.doLogFunnelStage(funnel_event);
  }

  pause(milliseconds: number): Promise<void> {
    return this.until((over) => setTimeout(over, milliseconds));
  }

  /** Darkens the home screen except for one element, which the player can tap. */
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

/** Runs the step at once. It never throws: the rest of the answer that named the stage must still be stored. */
async function begin(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    OrrinMobile.framework.err('FTUERouter :: A stage failed', { error });
  }
}
