import { numberIn } from '../../../views/server-values';
import type { BattleRoyaleItem } from '../protocol';

/** The first that holds for what is left of an item, in percent. */
type Looks = [holds: (left: number) => boolean, look: string][];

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

/** How an item looks, and what is left of it. */
export function wearOf({ durabilityPercent, quality }: BattleRoyaleItem) {
  const left = numberIn(durabilityPercent);
  const look = (looks: Looks) => looks.find(([holds]) => holds(left))?.[1] ?? '';
  return {
    left,
    durabilityColor: look(COLOURS),
    cracks: look(CRACKS),
    metal: left > 0 ? METALS[quality] : 'crimson',
  };
}
