import { OrrinMobile } from '../orrin';
import { load } from './opening';

/** `then` runs once the home screen is drawn. */
export function goHome(data?: object, then?: () => void): void {
  load(
    'load_home_new/',
    (answer) => {
      OrrinMobile.drawHomeScreen(answer);
      then?.();
    },
    { data },
  );
}

/** Returns the path of the boss list that the player looked at last. */
export const loadLastBosses = () =>
  `load_bosses_new/${OrrinMobile.framework.getString('last_boss_type') || OrrinMobile.framework.config('boss_default')}` as const;

/**
 * Encodes a segment of an outside link for a request path. Returns undefined for "." and "..", which could lead to
 * another path on the server.
 */
export function pathSegment(text: string | undefined): string | undefined {
  const plain = decoded(text ?? '');
  return ['', '.', '..'].includes(plain) ? undefined : encodeURIComponent(plain);
}

/** Joins ids to a request path. Returns undefined if one of them doesn't begin with a number. */
export function idPath(...ids: (string | number | undefined)[]): string | undefined {
  const pieces = ids.map((id) => pathSegment(String(id ?? '')));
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
