import { numberIn } from '../../../views/server-values';
import type { BattleRoyaleItem } from '../protocol';

/** CSS classes by remaining durability in percent. The first match applies. */
type Looks = [isMatch: (left: number) => boolean, classes: string][];

const COLOURS: Looks = [
  [(left) => left >= 50, 'br-durability-green'],
  [(left) => left > 0, 'br-durability-orange'],
  [() => true, 'br-durability-red'],
];

const CRACKS: Looks = [
  [(left) => left >= 70, ''],
  [(left) => left > 40, 'br-eqn-item-broke img-1'],
  [(left) => left > 10, 'br-eqn-item-broke img-2'],
  [() => true, 'br-eqn-item-broke img-3'],
];

const METALS: Record<string, string> = { 1: 'bronze', 2: 'silver', 3: 'gold' };

/** Returns the remaining durability of an item and the classes that show it. */
export function wearOf({ durabilityPercent, quality }: BattleRoyaleItem) {
  const left = numberIn(durabilityPercent);
  const look = (looks: Looks) => looks.find(([isMatch]) => isMatch(left))?.[1] ?? '';
  return {
    left,
    durabilityColor: look(COLOURS),
    cracks: look(CRACKS),
    metal: left > 0 ? METALS[quality] : 'crimson',
  };
}
