import type { Texts } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';
import { host } from '../navigation/screens';
import { OrrinMobile } from '../orrin';
import type { FTUERouter, HighlightOptions } from './ftue-router';
import type { Stage } from './stages';

type HostText = Exclude<Texts['user_ftue'], 'next_button'>;

const GLOW = 'ftue-yellow-glow-highlight';

export interface NextHighlight extends HighlightOptions {
  /** Selector of the element. Missing if the screen picks it, for example the first row of its list. */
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
 * Plays one stage of the tutorial. The functions in the table of stages call its methods. If another stage begins, the
 * promise of the current step never resolves, so the rest of this stage is skipped.
 */
export class Scene {
  /** Resolves once the stage's screen is drawn, or at once if the stage opens none. */
  drawn: Promise<void> = Promise.resolve();

  constructor(
    readonly router: FTUERouter,
    /** True if the stage has to open its screen, as at the start of the game. Otherwise the player is already there. */
    readonly opensScreen: boolean,
  ) {}

  play({ openScreen = (scene) => scene.home(), opensDuringPlay, highlight, run }: Stage): void {
    if (highlight) this.highlightNext(highlight);
    if (opensDuringPlay || this.opensScreen) {
      // Earlier requests would hide the loading panel before this screen is drawn.
      OrrinMobile.stopLoading();
      this.drawn = begin(() => openScreen(this));
    }
    begin(() => run?.(this));
  }

  home(): Promise<void> {
    return this.until((drawn) => {
      const release = OrrinMobile.holdLoading();
      const show = () => {
        // Release the panel first: the next step may load something, and would lose its loading panel otherwise.
        release();
        drawn();
      };
      const done = OrrinMobile.framework.newCallback({ fn: show, scope: this, args: [] });
      OrrinMobile.launchHomeScreen(done).finally(release);
    });
  }

  /** Shows texts of the host. Resolves when the player has tapped the last one away. */
  async host(keys: HostText[], funnel_event?: string): Promise<void> {
    const texts = keys.map((key) => ZEPLanguage.fetch(`user_ftue.${key}`).replace('%s', ICONS[key] ?? ''));
    await this.until((done) => host().render(texts, done));
    if (funnel_event) this.router.doLogFunnelStage(funnel_event);
  }

  pause(milliseconds: number): Promise<void> {
    return this.until((over) => setTimeout(over, milliseconds));
  }

  /** Darkens the home screen except for one element, which the player can tap. */
  highlightAtHome(target: string, options?: HighlightOptions): void {
    this.router.ftuePostStage(target, GLOW, { darken: ['#home_content'], ...options });
  }

  highlightNext({ target, glow = GLOW, should_perform_click, ...options }: NextHighlight): void {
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

/** Runs a step and logs its errors. It never throws: the rest of the answer that named the stage must still be stored. */
async function begin(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    OrrinMobile.framework.err('FTUERouter :: A stage failed', { error });
  }
}
