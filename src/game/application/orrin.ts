import type { Framework } from '../../framework/index';
import type { Operations } from './index';

/**
 * The application object, which all code reaches as `OrrinMobile`. Its operations are defined in files for one subject
 * each, and `index.ts` puts them together. They call each other through `this`, so that a test or a content update can
 * replace one of them.
 */
export interface Orrin extends Operations {
  framework: Framework;
  /** Id of the player that a staff account has switched to. */
  alt_login_id: number | false;
  /** True from the sign-in until the first home screen has been drawn. */
  awaits_home: boolean;
  /** Marks the latest caller of `holdLoading` until the loading panel is released. */
  loading_hold?: object;
  /** When the page was last visible, in a browser. In milliseconds since 1970. */
  last_seen: number;
  sleeping_fn: () => boolean;
}

/** Has no operations until `index.ts` has run: call them in functions, never while a module loads. */
export const OrrinMobile = {} as Orrin;
