import { Framework } from './index';

declare global {
  interface Window {
    /** Whichever framework script ran last: the packaged one or an updated one. */
    framework?: Framework;
  }
}

window.framework = new Framework();
