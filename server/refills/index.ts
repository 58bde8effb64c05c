import { boosts } from './boosts';
import { healing } from './healing';
import { meters } from './meters';

export const refills = [boosts, healing, meters].flat();
