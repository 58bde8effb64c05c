import type { LetterKind } from '../../src/game/chat/inbox/answers';
import { createStore } from '../world';
import { now } from '../world/clock';
import type { Player } from '../world/player';

export interface Letter {
  from: Player;
  to: Player;
  kind: LetterKind;
  text: string;
  /** No two letters of a player have the same: it names them. */
  at: number;
  /** Asks the other into the writer's clan. */
  invites?: true;
}

/** More isn't kept. */
const KEPT = 100;

/** What each player has written and got, the latest first. Who throws a letter away leaves the other theirs. */
const boxes = createStore((_player: Player) => ({
  letters: [] as Letter[],
  unread: new Set<Letter>(),
  /** Whose public letters don't reach the player. */
  muted: new Set<Player>(),
}));

export const lettersOf = (player: Player, kind: LetterKind): Letter[] =>
  boxes(player).letters.filter((letter) => letter.kind === kind);

export const between = (player: Player, other: Player, kind: LetterKind): Letter[] =>
  lettersOf(player, kind).filter(({ from, to }) => from === other || to === other);

export function sendLetter({ at = now(), ...written }: Omit<Letter, 'at'> & { at?: number }): Letter {
  const { from, to, kind } = written;
  const last = boxes(from).letters.find((letter) => letter.from === from);
  const letter = { ...written, at: Math.max(at, last ? last.at + 1 : 0) };
  put(from, letter);
  if (kind === 'public' && boxes(to).muted.has(from)) return letter;
  put(to, letter);
  boxes(to).unread.add(letter);
  return letter;
}

function put(player: Player, letter: Letter): void {
  const box = boxes(player);
  box.letters = [letter, ...box.letters].slice(0, KEPT);
}

export const mute = (player: Player, other: Player): void => void boxes(player).muted.add(other);

/** Whoever it was with. */
export function throwAway(player: Player, other: Player, at: number): void {
  const box = boxes(player);
  const isMeant = (letter: Letter) => letter.at === at && (letter.from === other || letter.to === other);
  for (const letter of box.letters.filter(isMeant)) box.unread.delete(letter);
  box.letters = box.letters.filter((letter) => !isMeant(letter));
}

/** Letters that the player has seen in a list don't wait any more. */
export function read(player: Player, letters: Letter[]): void {
  for (const letter of letters) boxes(player).unread.delete(letter);
}

export const unread = (player: Player, kind: LetterKind): number =>
  [...boxes(player).unread].filter((letter) => letter.kind === kind).length;
