import { player } from '../../application';

/** Returns the player's own id and another one, as the paths of the blacklist need them: "1001/7". */
export const withOwnId = (other: unknown): string => `${player().get('user_id')}/${other}`;
