import { load, OrrinMobile } from '../application';
import { minigames, screen } from '../application/navigation/screens';
import { showRefusal } from '../shell';
import { IN_BACKGROUND } from '../views/requests';
import type { MinigameAnswer } from './answers';
import type { MinigameModel } from './minigame-model';

/** The screens for each type of game. */
const GAMES: Partial<Record<string, () => { open(game: MinigameModel): void }>> = {
  calendar: screen('minigame_play_view', 'MinigamePlayView'),
  high_roller: screen('minigame_play_view_high_roller', 'MinigamePlayViewHighRoller'),
  shooter: screen('minigame_play_view_shooter', 'MinigamePlayViewShooter'),
};

/** Loads the current state of a game and opens it. */
export function loadGame(game: MinigameModel): void {
  const show = ({ minigame }: MinigameAnswer) => {
    game.applyUpdate(minigame);
    openGame(game);
  };
  load(`load_minigame/${game.get('id')}`, show, { refused: leaveEndedGame });
}

/** Returns to the list of games, because this one has ended, and shows the server's message. */
async function leaveEndedGame(msg?: string): Promise<void> {
  await minigames().render();
  showRefusal(msg);
}

/** Options for reloading a game in the background. If it has ended, the player returns to the list of games. */
export const RELOAD = { ...IN_BACKGROUND, repeats: true, refused: (msg?: string) => msg && leaveEndedGame(msg) };

export function openGame(game: MinigameModel): void {
  const { id, game_type } = game.attributes;
  const { [game_type]: play } = GAMES;
  OrrinMobile.setAnalyticsScreen(`minigame_view_${id}`);
  if (play) play().open(game);
  else showRefusal();
}
