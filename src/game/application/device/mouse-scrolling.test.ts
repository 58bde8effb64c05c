/*
 * Sends synthetic wheel and pointer events to a place inside a strip 300 pixels wide, and checks
 * how far the strip scrolls and whether a click gets through.
 */
import '../../styles.css';
import $ from 'jquery';
import { expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { enableMouseScrolling } from './mouse-scrolling';

test('the mouse scrolls a strip with the wheel and by dragging, without clicking on it', async () => {
  await openPage();
  enableMouseScrolling();
  $('body').append(`<div class="places" style="width: 300px">${'<a class="place"></a>'.repeat(6)}</div>`);
  const strip = $('.places');
  const place = $('.place')[0] as HTMLElement;
  const opened: string[] = [];
  const mouse = (type: string, clientX: number) =>
    place.dispatchEvent(new PointerEvent(type, { clientX, pointerType: 'mouse', bubbles: true }));
  const drag = (from: number, to: number) => {
    mouse('pointerdown', from);
    mouse('pointermove', to);
    mouse('pointerup', to);
    place.click();
  };

  const turn = () => place.dispatchEvent(new WheelEvent('wheel', { deltaY: 100, bubbles: true, cancelable: true }));
  // `dispatchEvent` returns `false` if a listener has prevented the default action, so the strip
  // has taken this turn of the wheel for itself.
  expect([turn(), strip.scrollLeft()]).toEqual([false, 100]);
  strip.scrollLeft(9999);
  // At its right end the strip can't scroll further and leaves the wheel to the page.
  expect(turn()).toBe(true);

  strip.scrollLeft(0).on('click', () => opened.push('place'));
  drag(200, 80);
  expect([strip.scrollLeft(), opened]).toEqual([120, []]);
  // A move of one pixel is still a click, unlike the drag over 120 pixels before.
  drag(200, 199);
  expect(opened).toEqual(['place']);
});
