import { player } from '../../application';

/** The blacklist's paths name the player first, then whom it is about. */
export const pairWith = (other: unknown): string => `${player().get('user_id')}/${other}`;
