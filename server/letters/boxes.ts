import type { LetterKind } from '../../src/game/chat/inbox/answers';
import { createStore } from '../world';
import { now } from '../world/clock';
import type { Player } from '../world/player';

export interface Letter {
  from: Player;
  to: Player;
  kind: LetterKind;
  text: string;
  /** Time of writing. It is unique among the letters of a player, so it identifies the letter. */
  at: number;
  /** Whether the letter invites its reader to the writer's clan. */
  invites?: true;
}

/** Letters that each player keeps. Older ones are deleted. */
const MAX_LETTERS = 100;

/** Letters that each player has written or received, latest first. Players delete only their own copy. */
const boxes = createStore((_player: Player) => ({
  letters: [] as Letter[],
  unread: new Set<Letter>(),
  /** Players whose public letters are blocked. */
  muted: new Set<Player>(),
}));

export const lettersOf = (player: Player, kind: LetterKind): Letter[] =>
  boxes(player).letters.filter((letter) => letter.kind === kind);

export const lettersBetween = (player: Player, other: Player, kind: LetterKind): Letter[] =>
  lettersOf(player, kind).filter(({ from, to }) => from === other || to === other);

export function sendLetter({ at = now(), ...written }: Omit<Letter, 'at'> & { at?: number }): Letter {
  const { from, to, kind } = written;
  const last = boxes(from).letters.find((letter) => letter.from === from);
  const letter = { ...written, at: Math.max(at, last ? last.at + 1 : 0) };
  addToBox(from, letter);
  if (kind === 'public' && boxes(to).muted.has(from)) return letter;
  addToBox(to, letter);
  boxes(to).unread.add(letter);
  return letter;
}

function addToBox(player: Player, letter: Letter): void {
  const box = boxes(player);
  box.letters = [letter, ...box.letters].slice(0, MAX_LETTERS);
}

export const mute = (player: Player, other: Player): void => void boxes(player).muted.add(other);

/** Deletes the player's copy of a letter to or from another player. */
export function deleteLetter(player: Player, other: Player, at: number): void {
  const box = boxes(player);
  const isMeant = (letter: Letter) => letter.at === at && (letter.from === other || letter.to === other);
  for (const letter of box.letters.filter(isMeant)) box.unread.delete(letter);
  box.letters = box.letters.filter((letter) => !isMeant(letter));
}

/** Marks letters as read after the player has seen them in a list. */
export function markAsRead(player: Player, letters: Letter[]): void {
  for (const letter of letters) boxes(player).unread.delete(letter);
}

export const unreadCount = (player: Player, kind: LetterKind): number =>
  [...boxes(player).unread].filter((letter) => letter.kind === kind).length;
