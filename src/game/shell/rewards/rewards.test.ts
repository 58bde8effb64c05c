import { text } from '../../../testing/player';
import '../../styles.css';
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../../application';
import { ZEPView } from '../../views/zep-view';
import { drawRows } from '../lists';
import { gain, gainsOf, itemTile, type Prize } from '.';

let framework: Framework;
beforeEach(async () => {
  framework = await openPage();
  OrrinMobile.framework = framework;
  $('body').append('<div id="won" style="width: 306px"></div>');
});

test.each([
  ['a number', 1440, 'coins', '+1,440 coins'],
  ['a price', -2, 'Energy', '-2 Energy'],
  ['digits from the server', '+12,000', '', '+12,000'],
  ['words from the server', '+6 XP', '', '+6 XP'],
  ['what the server left out', null, 'XP', '+0 XP'],
])('%s is formatted like all other gains', (_, count, unit, written) => {
  expect(gain('coin', count, unit).text).toBe(written);
});

test('gains of 0 are left out, in all forms that the server sends', () => {
  const won = gainsOf(
    ['coin', '0'],
    ['other', 0, 'XP'],
    ['favor', undefined],
    ['skill', ''],
    ['other', '+6 XP', 'XP'],
    ['coin', '1,440'],
  );
  expect(won.map(({ text }) => text)).toEqual(['+6 XP', '+1,440']);
});

test('a tile shows the values of its item, even 0, and none of the outer record', () => {
  const tile = itemTile({ src: '/axe.png', name: 'Axe', att: 4, def: 0 });
  $('#won').html(framework.html('prize_row_template', { qty: 9, note: 'Sale', short: true, prizes: [tile] }));
  expect(text('#won')).toBe('Axe 4 0');
  expect($('#won .short')).toHaveLength(0);
});

test('cards can be turned one by one or all at once, and the dots follow a swipe', async () => {
  const turned = vi.fn();
  const prizes: Prize[] = Array.from({ length: 5 }, (_, i) => ({ src: '/x.png', name: `Rune ${i}`, rarity: 'epic' }));
  const owner = new ZEPView();
  owner.framework = framework;
  const [row] = drawRows(owner, '#won', 'PrizeRowView', [{ prizes, isFaceDown: true, onTurn: turned }]);
  $('.prize').eq(1).trigger('click').trigger('click');
  expect(turned.mock.calls).toEqual([[4]]);
  row?.turnAll();
  expect(turned).toHaveBeenLastCalledWith(0);

  const lit = () => $('.nav-dots-container > .bg-white-overload').index();
  expect(lit()).toBe(0);
  $('.prizes').scrollLeft(9999);
  await expect.poll(lit).toBe(4);
});
