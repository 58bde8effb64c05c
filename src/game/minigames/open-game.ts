import { OrrinMobile } from '../application';
import { screen } from '../application/navigation/screens';
import { refuse } from '../shell';
import type { MinigameModel } from './minigame-model';

/** What each type is played on. */
const GAMES: Partial<Record<string, () => { open(game: MinigameModel): void }>> = {
  calendar: screen('minigame_play_view', 'MinigamePlayView'),
  high_roller: screen('minigame_play_view_high_roller', 'MinigamePlayViewHighRoller'),
  shooter: screen('minigame_play_view_shooter', 'MinigamePlayViewShooter'),
};

export function openGame(game: MinigameModel): void {
  const { id, game_type } = game.attributes;
  const { [game_type]: play } = GAMES;
  OrrinMobile.setAnalyticsScreen(`minigame_view_${id}`);
  if (play) play().open(game);
  else refuse();
}
