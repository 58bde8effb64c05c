import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { startGame } from '../../../testing/game';
import { OrrinMobile } from '../../application';

async function show(names: object, links: object | undefined): Promise<Framework> {
  await startGame();
  const { framework } = OrrinMobile;
  framework.setConfig('cross_platform_lookup', names);
  framework.setConfig('cross_platform_url', links);
  const games = framework.newView('CrossPlatformView');
  if (games) games.render();
  return framework;
}
const titles = () =>
  $('#cross_platform_content h3')
    .get()
    .map((title) => title.textContent);

test('games with a name and a link are listed, and a tap opens their store page', async () => {
  const names = { 1: 'Skarnvald', 2: 'Kestervale', 3: 'Saltmarrow', 8: 'Unheard Of' };
  const links = { 1: 'http://one', 2: 'http://two', 4: 'http://four', 8: 'http://eight' };
  const framework = await show(names, links);
  expect(titles()).toEqual(['Kestervale']);
  const opened = vi.spyOn(framework, 'openWebPage').mockReturnValue();
  $('.cross-platform-action').trigger('click');
  expect(opened).toHaveBeenCalledWith('http://two');
});

test('no games are listed without links', async () => {
  await show({ 2: 'Kestervale' }, undefined);
  expect(titles()).toEqual([]);
});
