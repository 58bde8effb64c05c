// Runs before each test file of the client, all of them on one page: puts the game's names there, as its script does.
import '../game/main';
import '../framework/main';
import '../game/styles.css';
import { afterAll, vi } from 'vitest';
import { leavePage } from './page';

afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  leavePage();
  document.body.replaceChildren();
});
