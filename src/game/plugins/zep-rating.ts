import type { Framework } from '../../framework/index';
import { platform } from '../../platform';

type OnDone = () => void;
type OnFailure = (error: unknown) => void;

/** Asks the player to rate the app. The operations return false if the device doesn't support them. */
class Rating {
  framework!: Framework;

  init(framework: Framework): void {
    this.framework = framework;
  }

  isDialogRateSupported(): boolean {
    return platform.rating?.isDialogSupported() ?? false;
  }

  dialogRate(onShown?: OnDone, onError?: OnFailure): boolean {
    return this.launch(platform.rating?.openDialog(), 'rate dialog', onShown, onError);
  }

  storeRate(appId: string, onSuccess?: OnDone, onError?: OnFailure): boolean {
    return this.launch(platform.rating?.openStore(appId), 'store app', onSuccess, onError);
  }

  private launch(opened: Promise<void> | undefined, what: string, onSuccess?: OnDone, onError?: OnFailure): boolean {
    if (!opened) return false;
    opened.then(
      () => {
        onSuccess?.();
        this.framework.log(`ZEPRating :: Successfully launched ${what}`);
      },
      (error) => {
        onError?.(error);
        this.framework.log(`ZEPRating :: Error launching ${what}`);
      },
    );
    return true;
  }
}

export const ZEPRating = new Rating();
