import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { openPage } from '../../testing/page';
import { OrrinMobile } from '../application';
import { dueIn } from '../application/words/clock';
import { ZEPView } from '../views/zep-view';
import { countDown } from './countdown';

test('a countdown shows the time left, ends once, and not after its element has gone', async () => {
  const framework = await openPage();
  OrrinMobile.framework = framework;
  vi.useFakeTimers();
  $('body').append('<b id="clock"></b><b id="gone"></b><b id="over"></b>');
  const view = Object.assign(new ZEPView(), { framework });
  const [done, renew, askOnAndOn] = [vi.fn(), vi.fn(), vi.fn()];
  countDown(view, '#clock', dueIn(61), { done });
  countDown(view, '#clock', dueIn('3'), { done, renew });
  countDown(view, '#over', dueIn(0), { renew: askOnAndOn });
  countDown(view, '#gone', dueIn(2), { done, verbose: true });
  expect($('#clock').text()).toBe('0:03');
  expect($('#gone').text()).toBe('2 seconds remain');

  vi.advanceTimersByTime(1000);
  expect($('#clock').text()).toBe('0:02');
  $('#gone').replaceWith('<b id="gone">new</b>');
  vi.advanceTimersByTime(5000);
  expect($('#clock').text()).toBe('0:00');
  expect($('#gone').text()).toBe('new');
  expect([done, renew, askOnAndOn].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0]);
  vi.useRealTimers();
});
