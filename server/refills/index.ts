import { boosts } from './boosts';
import { energy } from './energy';
import { healing } from './healing';

export const refills = [boosts, energy, healing].flat();
