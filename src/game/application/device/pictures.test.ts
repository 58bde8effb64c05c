/*
 * Checks that the captured `error` and `load` events switch the `broken` class of one picture on
 * and off.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { hideBrokenPictures } from './pictures';

test('a picture that fails to load is hidden until another one loads in its place', async () => {
  await openPage();
  hideBrokenPictures();
  const picture = $('<img src="data:image/gif;base64,R0" />').appendTo('body');
  // The browser reports a failed load some time later, so the class is polled.
  await expect.poll(() => picture.hasClass('broken')).toBe(true);
  picture.attr('src', 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAAC');
  await expect.poll(() => picture.hasClass('broken')).toBe(false);
});
