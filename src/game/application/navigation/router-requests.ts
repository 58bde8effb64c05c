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

/** Asks for the bosses of the kind that the player has looked at last. */
export const loadLastBosses = () =>
  `load_bosses_new/${OrrinMobile.framework.getString('last_boss_type') || OrrinMobile.framework.config('boss_default')}` as const;

/**
 * A piece of an outside link, as a piece of a request's path. Nothing in it may lead to another path of the
 * server, so a piece that stands for a folder can't be used.
 */
export function pathSegment(text: string | undefined): string | undefined {
  const plain = decoded(text ?? '');
  return ['', '.', '..'].includes(plain) ? undefined : encodeURIComponent(plain);
}

/** The ids as the pieces of a path, or nothing when one of them doesn't begin with a number. */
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
