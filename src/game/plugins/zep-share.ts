import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { ShareOptions, ShareSheet } from '../../platform/play-services';

/** Sends a link to the game through whatever the player has for it, or leaves it on the clipboard. */
class Share {
  framework!: Framework;
  private sheet?: ShareSheet;

  init(framework: Framework): void {
    this.framework = framework;
    this.sheet = platform.shareSheet;
  }

  isShareAvailable(): boolean {
    return this.sheet !== undefined;
  }

  async share(options: ShareOptions): Promise<void> {
    if (!options?.url) return;
    const { framework, sheet } = this;
    try {
      if (!sheet) return await copy(options.url);
      await sheet.share({ ...options, appPackageName: framework.config('id') });
      framework.log('ZEPShare :: Successfully shared');
    } catch (error) {
      framework.err('ZEPShare :: Unable to share', { options, error });
    }
  }
}

async function copy(link: string): Promise<void> {
  if (!platform.clipboard) throw new Error('there is no clipboard');
  await platform.clipboard.copy(link);
  platform.dialogs?.alert('Share link copied!');
}

export const ZEPShare = new Share();
