import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { ShareOptions, ShareSheet } from '../../platform/play-services';

/** Shares a link to the game with the share sheet of the device, or else copies it to the clipboard. */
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
      if (!sheet) return await copyLink(options.url);
      await sheet.share({ ...options, appPackageName: framework.config('id') });
      framework.log('ZEPShare :: Successfully shared');
    } catch (error) {
      framework.err('ZEPShare :: Unable to share', { options, error });
    }
  }
}

async function copyLink(link: string): Promise<void> {
  if (!platform.clipboard) throw new Error('there is no clipboard');
  await platform.clipboard.copy(link);
  platform.dialogs?.alert('Share link copied!');
}

export const ZEPShare = new Share();
