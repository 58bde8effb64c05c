import { afterAll, beforeAll, expect, test } from 'vitest';
import { createServer, type LocalServer } from './index';

let server: LocalServer;
beforeAll(async () => {
  server = await createServer();
});
afterAll(() => server.close());

const GUEST = new URLSearchParams({ auth_network: 'anon', access_token: 'x' });
const load = async (): Promise<string> => {
  const answer = await fetch(`${server.url}/xmobile/skarn_vald/web/mobile/cache_friend_list/`, {
    method: 'POST',
    body: GUEST,
  });
  return `${answer.status} ${await answer.text().catch(() => 'cut off')}`;
};

test('answers fail as often as the test has asked for, and then work again', async () => {
  server.traffic.disturb('cache_friend_list', { status: 503 }, 2);
  server.traffic.disturb('cache_friend_list/', { cut: true });
  server.traffic.disturb('cache_friend_list/', { text: '<h1>Oops' });
  server.traffic.disturb('cache_friend_list_old/', { status: 500 });
  const answers = [];
  for (let i = 0; i < 5; i++) answers.push(await load());
  expect(answers).toEqual(['503 ', '503 ', '200 cut off', '200 <h1>Oops', '200 {}']);
});

test("a late answer doesn't delay others", async () => {
  server.traffic.disturb('cache_friend_list/', { delay: 200 });
  const order: string[] = [];
  await Promise.all([load().then(() => order.push('late')), load().then(() => order.push('next'))]);
  expect(order).toEqual(['next', 'late']);
});

test('a download can be cut off in the middle', async () => {
  const address = '/cdn/skarn_vald/axe.png';
  server.traffic.disturb(address, { cut: true });
  await expect(fetch(server.url + address).then((answer) => answer.text())).rejects.toThrow();
  expect(await (await fetch(server.url + address)).text()).toContain('</svg>');
});
