import { flagIn, numberIn } from '../../views/server-values';
import type { BattleRoyalePlayer } from './protocol';

interface Vitals {
  canBePoisoned: boolean;
  health: number;
  vitality: number;
  maxHealth: number;
  maxVitality: number;
}

/** What glows around the opponents, and how strongly. The first that holds counts. */
const GLOWS: [name: string, holds: (vitals: Vitals) => boolean, strength: (vitals: Vitals) => number][] = [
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
  const [name = '', , strength] = GLOWS.find(([, holds]) => holds(vitals)) ?? [];
  return { name, opacity: strength?.(vitals) ?? 0 };
}
