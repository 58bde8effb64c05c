import { beforeEach, expect, test, vi } from 'vitest';
import { openPage } from '../testing/page';
import { serve } from '../testing/server';
import type { Framework } from './index';

let framework: Framework;
beforeEach(async () => {
  framework = await openPage();
});

test.each([
  ['https://example.com/a b?q=ä&r=1#top', 'https://example.com/a%20b?q=%C3%A4&r=1#top'],
  ['https://example.com/a%20b?back=%2Fhome&off=50%', 'https://example.com/a%20b?back=%2Fhome&off=50%25'],
])('%s opens as %s', (address, opened) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  framework.openWebPage(address);
  expect(open).toHaveBeenCalledWith(opened, '_system', 'location=yes');
  open.mockRestore();
});

test('players stay in their group of an A/B test as long as it is active', () => {
  const activate = (...active_groups: string[]) => framework.setConfig('ab_testing', { shop: { active_groups } });
  activate();
  expect(framework.assignRandomABGroup('shop')).toBe(false);
  activate('red', 'blue');
  const drawn = framework.assignRandomABGroup('shop');
  expect(['red', 'blue']).toContain(drawn);
  for (let i = 0; i < 20; i++) expect(framework.assignRandomABGroup('shop')).toBe(drawn);
  activate('green');
  expect(framework.assignRandomABGroup('shop')).toBe('green');
  expect(framework.getAssignedABGroup('shop')).toBe('green');
});

test('staff can turn off the loading panel for all requests', async () => {
  const loading = vi.fn();
  framework.setLoadingFunction(loading);
  const server = serve({ 'load_user/': {} });
  framework.setFlag('loading_overlay_off');
  await framework.qAjaxRequest('load_user/');
  framework.setFlag('loading_overlay_off', false);
  expect(loading).not.toHaveBeenCalled();
  await framework.qAjaxRequest('load_user/');
  expect(loading).toHaveBeenCalledOnce();
  expect(server.requests).toHaveLength(2);
});
