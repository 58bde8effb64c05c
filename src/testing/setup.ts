// Runs before each test file of the client. All of them run on one page. This adds the game's global names, like the
// real page does.
import '../game/main';
import '../framework/main';
import '../fonts.css';
import '../game/styles.css';
import { afterAll, afterEach, expect, vi } from 'vitest';
import { painting } from '../game/views/row-batches';
import { browser } from '../platform/browser';
import { leavePage, missingTexts } from './page';

// Sockets only exist in tests that provide a chat server.
browser.sockets = undefined;
// Tests don't wait for painting, because they may have stopped the clock.
painting.waitForNext = async () => {};

afterEach(() => expect(missingTexts.splice(0), 'texts that are missing in the section of the template').toEqual([]));

afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  leavePage();
  document.body.replaceChildren();
});
