import { clanSize } from '../world/allies';
import type { Player } from '../world/player';

/** A kind of power attack. */
export interface Power {
  name: string;
  picture: string;
  allies: number;
  /** Extra attack for each point of stamina. */
  attack: number;
  /** Damage from the boss that it prevents, in percent. */
  defence: number;
}

/** Players with more allies have better power attacks. `allies` is the number that each one needs. */
const POWERS: Power[] = [
  { name: 'Both Hands', picture: 'bare_handed', allies: 0, attack: 1, defence: 0 },
  { name: 'Borrowed Anvil', picture: 'anvil', allies: 3, attack: 3, defence: 5 },
  { name: "Somebody's Mast", picture: 'wood_club', allies: 8, attack: 8, defence: 10 },
  { name: 'The Neighbour, Thrown', picture: 'barbarian', allies: 15, attack: 15, defence: 20 },
];

export const powerOf = (player: Player): Power =>
  POWERS.filter((power) => power.allies <= clanSize(player)).at(-1) as Power;
export const nextPower = (player: Player): Power | undefined => POWERS.find((power) => power.allies > clanSize(player));

/** Returns the name and picture of a power attack for the client. */
export const imageOf = ({ name, picture }: Power) => ({ name, image: `${picture}.png` });
