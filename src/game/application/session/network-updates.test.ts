import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { OrrinMobile } from '../index';
import { player } from './player';

const paths = ({ requests }: Awaited<ReturnType<typeof startGame>>) => requests.map(({ path }) => path);

afterEach(() => {
  vi.restoreAllMocks();
});

test('an answer may start checks for rewards, which are repeated until the server has completed them', async () => {
  const server = await startGame();
  const { framework } = OrrinMobile;
  const card = framework.getPersistentView('card', 'CardView');
  const shown = vi.spyOn(card || { render() {} }, 'render');
  const reward = { txn: true, checked: false, key: 'sister', msg: 'Thank you' };
  Object.assign(server.answers, {
    load_rivals: { network_updates: 0 },
    mobile_network_updates: {
      response: {
        referral_url: 'https://share.test/kari',
        check_incentivized_result: { txn: false, checked: true },
        check_sister_game_result: reward,
      },
    },
    cache_friend_list: {},
  });
  await framework.qAjaxRequest('load_rivals');
  await server.idle();
  expect(paths(server).slice(-3)).toEqual(['load_rivals', 'mobile_network_updates', 'cache_friend_list']);
  expect(shown.mock.calls).toEqual([['incentivised_install', reward]]);
  expect(player().get('referral_url')).toBe('https://share.test/kari');

  await OrrinMobile.doNetworkUpdates();
  const asked = server.requests.filter(({ path }) => path === 'mobile_network_updates').map(({ data }) => data);
  expect(asked[0]).toMatchObject({ check_incentivized: '1', check_sister_game: '1' });
  expect(asked[1]).toMatchObject({ check_sister_game: '1' });
  expect(asked[1]).not.toHaveProperty('check_incentivized');
});
