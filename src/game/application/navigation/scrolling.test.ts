/*
 * Tests scrolling and page dots on a real layout: a small scrolling list with five pages placed
 * diagonally, so that both directions can be scrolled, and one dot for each page.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';

/**
 * A fraction on purpose: page 1 starts at 33.33 pixels, but the list may stop at 33. The remaining
 * 0.33 must round to 0 for the page to count as reached.
 */
const SIZE = 100 / 3;

beforeEach(async () => {
  OrrinMobile.framework = await openPage();
  const page = (id: number) =>
    `<i id="page_${id}" style="position: absolute; left: ${id * SIZE}px; top: ${id * SIZE}px; width: 33px; height: 33px"></i>`;
  $(document.body).append(`
    <div id="list" style="position: absolute; top: 50px; left: 20px; width: 30px; height: 30px; overflow: scroll">
      ${[0, 1, 2, 3, 4].map(page).join('')}
    </div>
    ${[0, 1, 2, 3, 4].map((id) => `<b id="nav_dot_${id}" class="nav-dots"></b>`).join('')}`);
});

test('a target scrolls to the edge from any position of the list', async () => {
  const list = $('#list').scrollTop(90);
  OrrinMobile.scrollTo({ target_id: '#page_2', scroll_id: '#list', offset: -10 });
  // A missing target has no position, so the list stays where it is.
  OrrinMobile.scrollTo({ target_id: '#absent', scroll_id: '#list' });
  // Page 2 starts at 66.67, so the list moves back from 90 to about 56.67.
  await vi.waitFor(() => expect(list.scrollTop()).toBeCloseTo(2 * SIZE - 10, 0));
  OrrinMobile.scrollToLeft({ $target: $('#page_3'), $scroll_target: list, duration: 50 });
  await vi.waitFor(() => expect(list.scrollLeft()).toBeCloseTo(3 * SIZE, 0));
  // Scrolling sideways must leave the vertical position alone.
  expect(list.scrollTop()).toBeCloseTo(2 * SIZE - 10, 0);
});

test('the dot of the page at the left edge is highlighted', async () => {
  const list = $('#list');
  // The class marks the dots that are not highlighted, so the lit ones lack it.
  const lit = () =>
    $('.nav-dots:not(.bg-loot-chest-circle-empty)')
      .get()
      .map(({ id }) => id);
  const pages = [0, 1, 2, 3, 4].map((id) => $(`#page_${id}`));
  OrrinMobile.initializeNavDotsListener(list, pages);
  // The first dot is lit at once, before any scrolling.
  expect(lit()).toEqual(['nav_dot_0']);
  for (const id of [1, 3]) {
    OrrinMobile.scrollToLeft({ $target: $(`#page_${id}`), $scroll_target: list });
    await vi.waitFor(() => expect(lit()).toEqual([`nav_dot_${id}`]));
  }
  OrrinMobile.removeNavDotsScrollListener(list);
  // The event is triggered by hand, so a listener that was still attached would light dot 0 at
  // once.
  list.scrollLeft(0).trigger('scroll');
  expect(lit()).toEqual(['nav_dot_3']);
});
