import { OrrinMobile } from '../../application';
import type { Count } from '../../views/reading';

/** How long ago it was: "5m". */
export function ageOf(time: Count | undefined): string {
  const age = OrrinMobile.formatTime(time || Number.NaN);
  return age === 'NaNd' ? '1s' : age;
}
