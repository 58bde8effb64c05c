import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../../application';
import { view, ZEPView } from '../../views/zep-view';
import { addRows, drawRows } from './rows';

declare module '../../../framework/names' {
  interface PageNames {
    RowOfTest: typeof RowOfTest;
  }
}

@view<RowOfTest>({ tagName: 'li', events: { click: 'mark' } })
class RowOfTest extends ZEPView {
  name = '';

  postInit({ name }: { name: string }): void {
    this.name = name;
  }
  override render(): void {
    this.$el.text(this.name);
  }
  mark(): void {
    this.$el.append('!');
  }
}
Object.assign(window, { RowOfTest });

const records = (...names: string[]) => names.map((name) => ({ name }));
const namesIn = (list: string) => [...$(list).children()].map((row) => row.textContent);

function newOwner(framework: Framework): ZEPView {
  $('body').append('<ul id="one"></ul><ul id="two"></ul>');
  const owner = new ZEPView();
  return Object.assign(owner, { framework });
}

test('drawing a list again cleans its old rows, and other rows that have left the page', async () => {
  const owner = newOwner(await openPage());
  const [first] = drawRows(owner, '#one', 'RowOfTest', records('axe', 'bow'));
  const [second] = drawRows(owner, '#two', 'RowOfTest', records('cloak'));
  addRows(owner, '#one', 'RowOfTest', records('helm'));
  $('#one li').trigger('click');
  expect(namesIn('#one')).toEqual(['axe!', 'bow!', 'helm!']);

  drawRows(owner, '#one', 'RowOfTest', records('shield'));
  expect(namesIn('#one')).toEqual(['shield']);
  expect(namesIn('#two')).toEqual(['cloak']);
  expect([first?.cleaned, second?.cleaned, owner.children.length]).toEqual([true, false, 2]);

  $('#two').empty();
  drawRows(owner, '#one', 'RowOfTest', [], 'Nothing <b>here</b>');
  expect(namesIn('#one')).toEqual(['Nothing here']);
  expect([second?.cleaned, owner.children.length]).toEqual([true, 0]);
});

test('a long list draws the rows that fit on the screen first, and the others later or on scrolling', async () => {
  const owner = newOwner(await openPage());
  const names = Array.from({ length: 60 }, (_, number) => `${number}`);
  drawRows(owner, '#one', 'RowOfTest', records(...names));
  $('#one').append('<li>end</li>');
  const shown = () => namesIn('#one').filter(Boolean);
  expect(shown()).toEqual([...names.slice(0, shown().length - 1), 'end']);
  expect(shown().length).toBeLessThan(20);
  await vi.waitFor(() => expect(shown()).toEqual([...names, 'end']));

  const [first] = drawRows(owner, '#one', 'RowOfTest', records(...names));
  OrrinMobile.scrollTo({ target_id: '#one', scroll_id: 'body' });
  expect([shown().length, first?.cleaned]).toEqual([60, false]);
});
