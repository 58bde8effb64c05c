import { Framework } from './index';

declare global {
  interface Window {
    /** Created by the framework script that ran last: the packaged or an updated one. */
    framework?: Framework;
  }
}

window.framework = new Framework();
