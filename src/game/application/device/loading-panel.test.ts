/*
 * Watches the `hide` class of the loading panel while requests, holds, timers and the refresh link
 * act on it. The tests share `OrrinMobile`, so a hold has to be released before a test ends, or
 * the panel would stay visible.
 */
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { held, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../index';

const isLoading = () => !$('#loading_panel').hasClass('hide');

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('the panel is visible while a request runs, and until the latest hold is released', async () => {
  const answer = held({});
  const server = await startGame({ answers: { load_rivals: answer } });
  expect(isLoading()).toBe(false);
  OrrinMobile.framework.qAjaxRequest('load_rivals');
  expect(isLoading()).toBe(true);
  const releaseEarlier = OrrinMobile.holdLoading();
  const release = OrrinMobile.holdLoading();
  answer.release();
  // The request is over, but the panel can't hide as long as a hold is set.
  await server.idle();
  // `holdLoading` keeps the latest hold alone, so releasing the replaced one changes nothing.
  releaseEarlier();
  expect(isLoading()).toBe(true);
  release();
  expect(isLoading()).toBe(false);
});

test('the panel shows a message as plain text for the given time', async () => {
  await startGame();
  vi.useFakeTimers();
  OrrinMobile.triggerLoadingFn('Logging in...', '<b>Kari</b>', 2000);
  expect($('#loading_panel_text').text()).toBe('Logging in...');
  expect($('#loading_panel_text_detail').text()).toBe('<b>Kari</b>');
  vi.advanceTimersByTime(1999);
  expect(isLoading()).toBe(true);
  vi.advanceTimersByTime(1);
  expect(isLoading()).toBe(false);
  // Hiding also empties the texts, so the next loading without a message doesn't show an old one.
  expect($('#loading_panel_text').text()).toBe('');
});

test('the refresh link loads the screen again', async () => {
  const server = await startGame();
  // Forgets the requests of the start, so that the list holds just those that the link causes.
  server.requests.length = 0;
  $('#bb_refresh_page').trigger('click');
  await server.idle();
  expect(requestedPaths()).toEqual(['load_home_new/', 'get_goals_data/']);
});
