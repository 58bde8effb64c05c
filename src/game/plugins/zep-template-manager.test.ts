import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import type { TemplateId } from '../../framework/names';
import { openPage } from '../../testing/page';
import { ZEPLanguage } from './zep-language';
import { ZEPTemplateManager } from './zep-template-manager';

/** Opens a page with these templates. */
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

test('a template is rendered unchanged, with its variables escaped', async () => {
  const { html } = await openWith({ row: '<tr data-a="1&2"><td>{{name}}</td></tr>' });
  expect(html('row', { name: '<b>Ylva</b>' })).toBe('<tr data-a="1&2"><td>&lt;b&gt;Ylva&lt;&#x2F;b&gt;</td></tr>');
  expect(document.getElementById('template_container')).toBeNull();
});

test('texts from the server keep their formatting, but no scripts', async () => {
  const { html } = await openWith({ row: '<p title="{{msg}}">{{msg}}</p>' });
  const msg = 'Sold&nbsp;<b onclick="x()">"out"</b><script>x()</script>';
  const [row] = $(html('row', { msg })).get();
  expect(row?.innerHTML).toBe('Sold&nbsp;<b>"out"</b>');
  expect([row?.title, row?.getAttributeNames()]).toEqual([msg, ['title']]);
});

test('texts typed by players are shown literally', async () => {
  const { html } = await openWith({ row: '<p>{{name}}: {{typed}}</p>' });
  const typed = '<b>5 &lt; 6</b>&nbsp;<script>x()</script>';
  expect($(html('row', { name: '<i>Bo</i>', typed })).text()).toBe(`<i>Bo</i>: ${typed}`);
});

test('later variables override earlier ones, and all override the base variables', async () => {
  const { framework, html } = await openWith({ row: '{{a}}{{b}}{{c}}' });
  const base = { a: 1, b: 1, c: 1 };
  framework.setBaseTemplateVariableObject(base);
  expect(html('row', [{ b: 2, c: 2 }, { c: 3 }])).toBe('123');
  expect(html('row')).toBe('111');
  expect(base).toEqual({ a: 1, b: 1, c: 1 });
  framework.setBaseTemplateVariableObject({});
});

test('every template has the global texts in addition to those of the caller', async () => {
  const { html } = await openWith({ price: '{{game_lang.global.credit}}', row: '{{game_lang.title}}: {{> price}}' });
  ZEPLanguage.sections = { global: { credit: 'gold' } };
  expect(html('price')).toBe('gold');
  expect(html('row', { game_lang: { title: 'Bank' } })).toBe('Bank: gold');
});

test('a template inside another one gets the variables at its position', async () => {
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
])('flags may be "0" or "false", but printed variables stay unchanged: %j', async (vars, drawn) => {
  const online = '{{#online}}on{{/online}}{{^online}}off{{/online}}';
  const { html } = await openWith({ row: `${online} {{#attack}}{{attack}}{{/attack}}{{^attack}}none{{/attack}}` });
  expect(html('row', vars)).toBe(drawn);
});

test.each([
  [[{ name: 'Axe' }, null, { name: 'Bow' }], 'Axe Bow '],
  [{ 0: { name: 'Axe' }, 2: { name: 'Bow' } }, 'Axe Bow '],
  [{}, 'none'],
])('a list is rendered in every form that the server sends: %j', async (items, drawn) => {
  const { html } = await openWith({ row: '{{#items}}{{name}} {{/items}}{{^items}}none{{/items}}' });
  expect(html('row', { items })).toBe(drawn);
});

test('a missing template renders nothing and is logged as an error', async () => {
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
