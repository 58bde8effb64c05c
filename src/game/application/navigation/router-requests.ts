import type { Answers, Path } from '../../../framework/names';
import type { RequestOptions } from '../../../framework/network';
import type { Envelope } from '../answers';
import { OrrinMobile } from '../index';
import * as screens from './screens';
import { tellUnreadable } from './show-card';

/**
 * Asks for what a link leads to. The player has been told already when it fails, and is at the login
 * screen when the answer ended the session: nothing is shown then.
 */
export async function load<P extends Path>(
  path: P,
  show: (answer: Answers[P]) => void,
  options?: RequestOptions,
): Promise<void> {
  const { framework } = OrrinMobile;
  const request = framework.qAjaxRequest(path, { ignore_lock: true, req_id: `Router :: ${path}`, ...options });
  const answer = await request.catch(tellUnreadable);
  if (answer && (answer as Envelope).invalid !== true) show(answer);
}

/** `then` runs once the home screen is drawn. */
export function goHome(data?: object, then?: () => void): void {
  load(
    'load_home_new/',
    (answer) => {
      screens.home().render(answer);
      then?.();
    },
    { data },
  );
}

/**
 * A piece of an outside link, as a piece of a request's path. Nothing in it may lead to another path of the
 * server, so a piece that stands for a folder can't be used.
 */
export function pathPiece(text: string | undefined): string | undefined {
  const plain = decoded(text ?? '');
  return ['', '.', '..'].includes(plain) ? undefined : encodeURIComponent(plain);
}

/** The ids as the pieces of a path, or nothing when one of them doesn't begin with a number. */
export function idPath(...ids: (string | number | undefined)[]): string | undefined {
  const pieces = ids.map((id) => pathPiece(String(id ?? '')));
  const usable = pieces.every((piece) => !Number.isNaN(Number.parseInt(piece ?? '', 10)));
  return usable ? pieces.join('/') : undefined;
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
