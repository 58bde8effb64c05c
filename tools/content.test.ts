import { expect, test } from 'vitest';
import {
  duplicateNames,
  missingColours,
  missingIcons,
  missingTemplates,
  missingTexts,
  missingVariables,
} from './content';

test('templates that use missing texts are reported', () => {
  const language = { global: { ok: 'OK' }, quest: { travel: 'Travel' } };
  const templates = new Map([
    ['quest_template', '{{game_lang.travel}} {{game_lang.global.ok}}'],
    ['shop_template', '{{game_lang.bye}} {{game_lang.global.travel}}'],
  ]);
  expect(missingTexts(templates, language)).toEqual([
    'game_lang.bye (shop_template)',
    'game_lang.global.travel (shop_template)',
  ]);
});

test('templates that include missing ones are reported', () => {
  const templates = new Map([
    ['bag_template', '{{> tile_template}}{{>lid_template}}'],
    ['tile_template', ''],
  ]);
  expect(missingTemplates(templates)).toEqual(['lid_template (bag_template)']);
});

test('variables that no script can fill are reported', () => {
  const templates = new Map([
    ['chest_template', '{{#rows.length}}{{> row_template}}{{/rows.length}}{{title}}{{^open}}{{{msg_html}}}{{/open}}'],
    ['row_template', '{{game_lang.kills}} {{kils}} {{.}}'],
  ]);
  const scripts = new Map([['chests.ts', 'const vars = { rows, title, open: true, game_lang, kills: 3 };']]);
  expect(missingVariables(templates, scripts)).toEqual(['{{msg_html}} (chest_template)', '{{kils}} (row_template)']);
});

test('classes and animations that two features define are reported', () => {
  const fights = '.portrait {\n  color: red;\n}\n.portrait > b {\n}\n@keyframes rise {\n}\n';
  const heroes = '.portrait,\n.hero {\n}\n.hero {\n}\n.panel .rise {\n}\n@keyframes rise {\n}\n';
  expect(duplicateNames([fights, heroes])).toEqual(['.portrait', '@keyframes rise']);
});

test('icons that the style sheet lacks are reported, unless their names are only known at run time', () => {
  const iconSheet = '@plugin "icons" {\n  /* Places. */\n  open-chest: chest;\n  home: longhouse;\n}\n';
  const sources = new Map([
    ['menu_template', '<i class="icon-home"></i><i class="icon-hom text-ash"></i><i class="icon-open-{{kind}}"></i>'],
    ['shop/rows.ts', "const rows = [{ icon: 'icon-open-chest' }, { icon: 'icon-open' }];"],
  ]);
  expect(missingIcons(sources, iconSheet)).toEqual(['icon-hom (menu_template)', 'icon-open (shop/rows.ts)']);
});

test('colours that the theme lacks are reported, except for black and white', () => {
  const theme = '@theme static {\n  --color-gold: #e9b95c;\n}\n';
  const sheets = new Map([
    ['shop.css', 'a { color: var(--color-gold); box-shadow: 0 1px #000, 0 2px #fff4; }'],
    ['bank.css', 'a { color: #eab95c; border-color: var(--color-golden); }'],
  ]);
  expect(missingColours(sheets, theme)).toEqual(['#eab95c (bank.css)', '--color-golden (bank.css)']);
});
