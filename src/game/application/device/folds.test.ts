/*
 * Clicks the last of three folded sections in a list 120 pixels high and watches the list's scroll
 * position, which needs the real styles and layout.
 */
import '../../styles.css';
import $ from 'jquery';
import { expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { scrollToOpenedSections } from './folds';

test('opening a section below the edge scrolls to it, and closing it scrolls nothing', async () => {
  await openPage();
  scrollToOpenedSections();
  const section = '<details><summary class="fold">Kin</summary><p style="height: 80px">Beer</p></details>';
  const list = $(`<div style="height: 120px; overflow: auto">${section.repeat(3)}</div>`).appendTo('body');
  const last = list.find('summary').last();
  last.trigger('click');
  // Scrolling is smooth, so the position is polled. The end of the list is its full height minus
  // the visible 120 pixels.
  await expect.poll(() => Math.round(list.scrollTop() ?? 0)).toBe((list[0]?.scrollHeight ?? 0) - 120);
  list.scrollTop(0);
  last.trigger('click');
  // No event tells that nothing has scrolled, so wait a moment before looking.
  await new Promise((done) => setTimeout(done, 100));
  expect(list.scrollTop()).toBe(0);
});
