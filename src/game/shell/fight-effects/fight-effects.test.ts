import '../../styles.css';
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../../application';
import { showOutcome, showSlash } from '.';

afterEach(() => void vi.restoreAllMocks());

test.each([false, true])('a slash disappears and lets taps through (without animations: %s)', async (isStatic) => {
  const framework = await openPage();
  OrrinMobile.framework = framework;
  vi.spyOn(OrrinMobile, 'shouldDisableAnimations').mockReturnValue(isStatic);
  $('body').append('<a id="loser" style="position: relative; display: block; width: 150px; height: 220px"></a>');
  $('body').append('<div id="outcome" class="panel outcome ember hide"></div>');
  const marks = () => $('#battle_response_slash').length;

  showSlash($('#loser'));
  showSlash($('#loser'));
  expect(marks()).toBe(1);
  const { left, top } = $('#loser').offset() ?? { left: 0, top: 0 };
  expect(document.elementFromPoint(left + 75, top + 110)?.id).toBe('loser');
  await expect.poll(marks, { timeout: 3000 }).toBe(0);

  showOutcome($('#outcome'), 'moss');
  expect($('#outcome').attr('class')).toBe(`panel outcome moss${isStatic ? '' : ' rising'}`);
});
