import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { openPage } from '../../testing/page';
import { OrrinMobile } from '../application';
import { secondsFromNow } from '../application/formatting/clock';
import { ZEPView } from '../views/zep-view';
import { showCountdown } from './countdown';

test('a countdown shows the remaining time and ends once, but never after its element was removed', async () => {
  const framework = await openPage();
  OrrinMobile.framework = framework;
  vi.useFakeTimers();
  $('body').append('<b id="clock"></b><b id="gone"></b><b id="over"></b>');
  const view = Object.assign(new ZEPView(), { framework });
  const [done, refresh, askOnAndOn] = [vi.fn(), vi.fn(), vi.fn()];
  showCountdown(view, '#clock', secondsFromNow(61), { done });
  showCountdown(view, '#clock', secondsFromNow('3'), { done, refresh });
  showCountdown(view, '#over', secondsFromNow(0), { refresh: askOnAndOn });
  showCountdown(view, '#gone', secondsFromNow(2), { done, verbose: true });
  expect($('#clock').text()).toBe('0:03');
  expect($('#gone').text()).toBe('2 seconds remain');

  vi.advanceTimersByTime(1000);
  expect($('#clock').text()).toBe('0:02');
  $('#gone').replaceWith('<b id="gone">new</b>');
  vi.advanceTimersByTime(5000);
  expect($('#clock').text()).toBe('0:00');
  expect($('#gone').text()).toBe('new');
  expect([done, refresh, askOnAndOn].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0]);
  vi.useRealTimers();
});
