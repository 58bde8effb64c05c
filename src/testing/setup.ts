// Runs before each test file of the client, all of them on one page: puts the game's names there, as its script does.
import '../game/main';
import '../framework/main';
import '../fonts.css';
import '../game/styles.css';
import './patience';
import { afterAll, afterEach, expect, vi } from 'vitest';
import { painting } from '../game/views/row-batches';
import { browser } from '../platform/browser';
import { leavePage, missingTexts } from './page';

// Only a test that serves a chat has one.
browser.sockets = undefined;
// What follows the first screen follows at once, also while a test has stopped the clock.
painting.finished = async () => {};

afterEach(() => expect(missingTexts.splice(0), 'texts that the section of the template lacks').toEqual([]));

afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  leavePage();
  document.body.replaceChildren();
});
