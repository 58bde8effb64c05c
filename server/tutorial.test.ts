import { afterEach, beforeEach, expect, test } from 'vitest';
import { createServer, type LocalServer } from './index';

let server: LocalServer;
beforeEach(async () => {
  server = await createServer();
});
afterEach(() => server.close());

async function ask(path: string) {
  const body = new URLSearchParams({ auth_network: 'anon', access_token: 'x' });
  const answer = await fetch(`${server.url}/xmobile/skarn_vald/web/mobile/${path}`, { method: 'POST', body });
  return answer.json();
}

test('a newcomer is led from stage to stage by what they do, or by what the client says', async () => {
  server.world.firstStage = 'login';
  expect((await ask('load_user/')).user.ftue_key).toBe('char_select');
  expect((await ask('load_quest/')).user).toBeUndefined();
  for (const stage of ['char_select', 'name_change']) await ask(`ftue_stage_update_trigger/${stage}`);
  expect(await ask('load_quest/')).toMatchObject({ quests: expect.anything(), user: { ftue_key: 'quest_1' } });
  expect((await ask('ftue_stage_update_trigger/quest_intro')).user).toBeUndefined();
});

test('after the last stage there is none, and without a first one there is no tutorial', async () => {
  expect((await ask('load_user/')).user).not.toHaveProperty('ftue_key');
  const player = server.world.playerOf('anon', 'x');
  if (player) player.more.ftue_key = 'ftue_complete';
  expect((await ask('ftue_stage_update_trigger/ftue_complete')).user.ftue_key).toBe('');
});
