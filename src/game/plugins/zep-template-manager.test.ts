import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import type { TemplateId } from '../../framework/names';
import { openPage } from '../../testing/page';
import { ZEPLanguage } from './zep-language';
import { ZEPTemplateManager } from './zep-template-manager';

/** A page whose template file holds these. */
async function openWith(templates: Record<string, string>) {
  const framework = await openPage();
  const elements = Object.entries(templates).map(
    ([id, html]) => `<script type="text/x-mustache" id="${id}">${html}</script>`,
  );
  document.body.innerHTML = `<div id="template_container">${elements.join('\n')}</div>`;
  await ZEPTemplateManager.qInit(framework);
  const html = (id: string, vars?: object) => framework.html(id as TemplateId, vars);
  return { framework, html };
}

test('a template is drawn as it was written, with its variables escaped', async () => {
  const { html } = await openWith({ row: '<tr data-a="1&2"><td>{{name}}</td></tr>' });
  expect(html('row', { name: '<b>Ylva</b>' })).toBe('<tr data-a="1&2"><td>&lt;b&gt;Ylva&lt;&#x2F;b&gt;</td></tr>');
  expect(document.getElementById('template_container')).toBeNull();
});

test('texts of the server keep their form, and nothing in them runs', async () => {
  const { html } = await openWith({ row: '<p title="{{msg}}">{{msg}}</p>' });
  const msg = 'Sold&nbsp;<b onclick="x()">"out"</b><script>x()</script>';
  const [row] = $(html('row', { msg })).get();
  expect(row?.innerHTML).toBe('Sold&nbsp;<b>"out"</b>');
  expect([row?.title, row?.getAttributeNames()]).toEqual([msg, ['title']]);
});

test('texts that players have typed are shown as they were typed', async () => {
  const { html } = await openWith({ row: '<p>{{name}}: {{typed}}</p>' });
  const typed = '<b>5 &lt; 6</b>&nbsp;<script>x()</script>';
  expect($(html('row', { name: '<i>Bo</i>', typed })).text()).toBe(`<i>Bo</i>: ${typed}`);
});

test('the later variables win, the base variables are lowest', async () => {
  const { framework, html } = await openWith({ row: '{{a}}{{b}}{{c}}' });
  const base = { a: 1, b: 1, c: 1 };
  framework.setBaseTemplateVariableObject(base);
  expect(html('row', [{ b: 2, c: 2 }, { c: 3 }])).toBe('123');
  expect(html('row')).toBe('111');
  expect(base).toEqual({ a: 1, b: 1, c: 1 });
  framework.setBaseTemplateVariableObject({});
});

test('every template has the global texts beside those that the caller chose', async () => {
  const { html } = await openWith({ price: '{{game_lang.global.credit}}', row: '{{game_lang.title}}: {{> price}}' });
  ZEPLanguage.sections = { global: { credit: 'gold' } };
  expect(html('price')).toBe('gold');
  expect(html('row', { game_lang: { title: 'Bank' } })).toBe('Bank: gold');
});

test('a template draws the others that it holds with the variables of their place', async () => {
  const { html } = await openWith({ list: '{{#items}}{{> tile}}{{/items}}', tile: '<b>{{name}} {{count}}</b>' });
  expect(html('list', { count: 1, items: [{ name: 'Axe' }, { name: 'Bow', count: 2 }] })).toBe(
    '<b>Axe 1</b><b>Bow 2</b>',
  );
});

test.each([
  [{ online: '1', attack: '0' }, 'on 0'],
  [{ online: 'true', attack: '' }, 'on none'],
  [{ online: '0', attack: 0 }, 'off none'],
  [{ online: 'false', attack: 'false' }, 'off false'],
])('a flag says no in texts too, while what is printed stands as it came: %j', async (vars, drawn) => {
  const online = '{{#online}}on{{/online}}{{^online}}off{{/online}}';
  const { html } = await openWith({ row: `${online} {{#attack}}{{attack}}{{/attack}}{{^attack}}none{{/attack}}` });
  expect(html('row', vars)).toBe(drawn);
});

test.each([
  [[{ name: 'Axe' }, null, { name: 'Bow' }], 'Axe Bow '],
  [{ 0: { name: 'Axe' }, 2: { name: 'Bow' } }, 'Axe Bow '],
  [{}, 'none'],
])('a list is drawn in each way that the server writes it: %j', async (items, drawn) => {
  const { html } = await openWith({ row: '{{#items}}{{name}} {{/items}}{{^items}}none{{/items}}' });
  expect(html('row', { items })).toBe(drawn);
});

test('a template that does not exist draws nothing and is reported', async () => {
  const { framework, html } = await openWith({ row: '<li>{{> no_such_part}}</li>' });
  const report = vi.spyOn(framework, 'err');
  expect(html('no_such_template')).toBe('');
  expect(html('row')).toBe('<li></li>');
  const template_count = ZEPTemplateManager.templates.size;
  expect(report.mock.calls).toEqual([
    ['Template Manager :: Unable to locate template', { template_count, template_id: 'no_such_template' }],
    ['Template Manager :: Unable to locate template', { template_count, template_id: 'no_such_part' }],
  ]);
});

test('a page without templates stops the start', async () => {
  const framework = await openPage();
  await expect(ZEPTemplateManager.qInit(framework)).rejects.toBe('empty_template_container');
});
