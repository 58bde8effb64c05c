import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, requestedPaths } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import type { Bounty, Hitlist } from '../answers';

const YLVA: Bounty = {
  u_id: 7,
  name: 'Ylva',
  lvl: 30,
  ally: 54,
  act: true,
  hitlist: true,
  hitlist_paid_by: 'Old Tove',
  hitlist_amt: '1,800',
  hl_code: 'a7',
};

let server: GameServer;

async function open(list: Partial<Hitlist>): Promise<void> {
  server = await startGame({ answers: { 'load_hitlist/': { type: 'hitlist', battle: [YLVA] }, log_hl_click: {} } });
  server.requests.length = 0;
  Router.redirect({ type: 'hitlist', battle: [], ...list });
}

test.each<[string, Partial<Hitlist>, string, boolean]>([
  [
    'bounties, even if the answer also has a reason for an empty list',
    { battle: [YLVA], disabled: true, locked: 'Level 8' },
    'Lv 30 54 Hit Paid By: Old Tove Cost: 1,800',
    true,
  ],
  [
    'other platforms that have bounties',
    { battle: [], disabled: true, locked: 'Level 8' },
    'on either Facebook',
    false,
  ],
  [
    'the reason why the player has no bounties yet',
    { locked: 'From <b>level 8</b> on' },
    'From <b>level 8</b> on',
    false,
  ],
  ['a note that there are no bounties', { battle: {} as never }, 'No bounties available', true],
])('the list shows %s', async (_what, list, shown, refreshes) => {
  await open(list);
  expect(text('#hit_list_content')).toContain(shown);
  expect($('.bb_hitlist_refresh')).toHaveLength(Number(refreshes));
});

test('an empty list can be reloaded, and tapping its icon logs interest in bounties', async () => {
  await open({});
  await tap('.blk_hl');
  await tap('.bb_hitlist_refresh');
  expect(requestedPaths()).toEqual(['log_hl_click', 'load_hitlist/']);
  expect(text('#hit_list_content')).toContain('Ylva');
});

const OTHER = { ...YLVA, u_id: 8, hl_code: 'b8' };
test.each<[string, object, boolean]>([
  ['can be attacked again while it is still listed', { type: 'hitlist', battle: [OTHER, YLVA] }, true],
  ["can be attacked again if the list can't be loaded", { user: {} }, true],
  ["can't be attacked any more if the player has earned it", { type: 'hitlist', battle: [] }, false],
])('after a lost answer, a bounty %s', async (_what, list, canAttack) => {
  await open({ battle: [YLVA] });
  const lost = { 'do_hitlist_attack_target_new/7': fails(502), 'refresh_user/': {} };
  Object.assign(server.answers, lost, { 'load_hitlist/': list });
  await tap('.battle-bounty-attack-action');
  expect($('.battle-bounty-attack-action')).toHaveLength(Number(canAttack));
  expect(text('#hit_list_content')).toContain('Ylva');
});

test('the buttons for other platforms open the addresses from the settings', async () => {
  await open({ disabled: true });
  const { framework } = OrrinMobile;
  const openWebPage = vi.spyOn(framework, 'openWebPage').mockReturnValue(undefined as never);
  framework.setConfig('appstore_url', { applink: 'https://game.test', ios: 'https://store.test' });
  for (const type of ['facebook', 'tesselplay', 'ios', 'android']) await tap(`[data-type=${type}]`);
  expect(openWebPage.mock.calls.flat()).toEqual([
    'https://game.test?d=facebook',
    'https://game.test',
    'https://store.test',
  ]);
  openWebPage.mockRestore();
});
