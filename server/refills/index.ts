import { boosts } from './boosts';
import { healing } from './healing';
import { members } from './members';
import { meters } from './meters';

export const refills = [boosts, healing, members, meters].flat();
