import { OrrinMobile } from '../../application';
import type { Numeric } from '../../views/server-values';

/** Returns how long ago this was: "5m". */
export function ageOf(time: Numeric | undefined): string {
  const age = OrrinMobile.formatTime(time || Number.NaN);
  return age === 'NaNd' ? '1s' : age;
}
