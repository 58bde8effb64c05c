import { join } from 'node:path';
import { expect, test } from 'vitest';
import { ROOT } from './content';
import { importedBy, reasonNotToImport } from './layers';

test.each([
  ['game/quests/quest-view.ts', 'game/shell/panel.ts', true],
  ['game/quests/quest-view.ts', 'platform/index.ts', true],
  ['game/main.ts', 'game/quests/index.ts', true],
  ['game/config/settings.ts', '../settings.json', true],
  ['game/quests/quest-view.ts', 'game/bosses/boss-view.ts', false],
  ['game/application/router.ts', 'game/shell/header-view.ts', false],
  ['game/quests/quest-view.ts', 'framework/callback.ts', false],
  ['framework/auth.ts', 'game/models/user.ts', false],
])('%s may import %s: %s', (importer, imported, allowed) => {
  const reason = reasonNotToImport(join(ROOT, 'src', importer), join(ROOT, 'src', imported));
  expect(reason === undefined).toBe(allowed);
});

test('imports of types and packages do not count', () => {
  const script = `
import './styles';
import $ from 'jquery';
import type { A } from './a';
import { type B, type C } from './b';
import {
  type D,
  open,
} from './d';
export * from './e';
export type { F } from './f';
`;
  expect(importedBy(script)).toEqual(['./styles', './d', './e']);
});
