import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { held, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../index';

const shown = () => !$('#loading_panel').hasClass('hide');

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('the panel is up while a request runs, and stays until its latest holder releases it', async () => {
  const answer = held({});
  const server = await startGame({ answers: { load_rivals: answer } });
  expect(shown()).toBe(false);
  OrrinMobile.framework.qAjaxRequest('load_rivals');
  expect(shown()).toBe(true);
  const releaseEarlier = OrrinMobile.holdLoading();
  const release = OrrinMobile.holdLoading();
  answer.release();
  await server.idle();
  releaseEarlier();
  expect(shown()).toBe(true);
  release();
  expect(shown()).toBe(false);
});

test('it says what it is told, as text, for as long as it is told', async () => {
  await startGame();
  vi.useFakeTimers();
  OrrinMobile.triggerLoadingFn('Logging in...', '<b>Kari</b>', 2000);
  expect($('#loading_panel_text').text()).toBe('Logging in...');
  expect($('#loading_panel_text_detail').text()).toBe('<b>Kari</b>');
  vi.advanceTimersByTime(1999);
  expect(shown()).toBe(true);
  vi.advanceTimersByTime(1);
  expect(shown()).toBe(false);
  expect($('#loading_panel_text').text()).toBe('');
});

test('its link draws the screen anew', async () => {
  const server = await startGame();
  server.requests.length = 0;
  $('#bb_refresh_page').trigger('click');
  await server.idle();
  expect(requestedPaths()).toEqual(['load_home_new/', 'get_goals_data/']);
});
