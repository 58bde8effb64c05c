import { flagIn, numberIn } from '../../views/server-values';
import type { BattleRoyalePlayer } from './protocol';

interface Vitals {
  canBePoisoned: boolean;
  health: number;
  vitality: number;
  maxHealth: number;
  maxVitality: number;
}

/** Glows around the list of opponents, with their opacity. The first match applies. */
const GLOWS: [name: string, isMatch: (vitals: Vitals) => boolean, opacity: (vitals: Vitals) => number][] = [
  [
    'br-poison-glow-overlay',
    ({ canBePoisoned, health, maxHealth }) => canBePoisoned && health > Math.floor(maxHealth / 4),
    () => 1,
  ],
  [
    'br-vitality-glow-overlay',
    ({ vitality, maxVitality, health, maxHealth }) => vitality < maxVitality && health > Math.floor(maxHealth / 2),
    ({ vitality, maxVitality }) => 1 - vitality / maxVitality,
  ],
  [
    'br-health-low-glow-overlay',
    ({ health, maxHealth }) => health < maxHealth,
    ({ health, maxHealth }) => 1 - health / maxHealth,
  ],
];

export function glowFor(player: BattleRoyalePlayer): { name: string; opacity: number } {
  const { health, vitality, maxHealth, maxVitality, canPoisonPlayer } = player;
  const vitals: Vitals = {
    canBePoisoned: flagIn(canPoisonPlayer) === true,
    health: numberIn(health),
    vitality: numberIn(vitality),
    maxHealth: numberIn(maxHealth),
    maxVitality: numberIn(maxVitality),
  };
  const [name = '', , opacityFor] = GLOWS.find(([, isMatch]) => isMatch(vitals)) ?? [];
  return { name, opacity: opacityFor?.(vitals) ?? 0 };
}
