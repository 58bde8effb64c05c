import { framework } from './index';

declare global {
  interface Window {
    /** Whichever framework script ran last: the packaged one or an updated one. */
    framework?: typeof framework;
  }
}

window.framework = framework;
