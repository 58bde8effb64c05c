import type { Framework } from '../../framework/index';
import type { Operations } from './index';

/**
 * The application object: one for the page, reached by everybody under its name. Its operations are defined in
 * files of one subject each, which `index.ts` puts together. They call each other through `this`, so that a test
 * or a content update can replace one of them.
 */
export interface Orrin extends Operations {
  framework: Framework;
  /** The player whom a staff account has switched to. */
  alt_login_id: number | false;
  /** Since the player has signed in, no home screen has been drawn yet. */
  awaits_home: boolean;
  /** Marks the latest caller of `holdLoading` until the loading panel is released. */
  loading_hold?: object;
  /** When the page was last in sight, in a browser. */
  last_seen: number;
  sleeping_fn: () => boolean;
}

/** Has no operations until `index.ts` has run: call them in functions, never while a module loads. */
export const OrrinMobile = {} as Orrin;
