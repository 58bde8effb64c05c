import { expect, test } from 'vitest';
import { startWorld } from '../testing';

test("guests who enter their e-mail address are rewarded once and aren't asked again", async () => {
  const { ask, player } = await startWorld();
  const home = async () => {
    const { link_state, account_link_reward } = await ask('load_home_new/');
    return [Boolean(link_state), account_link_reward?.rb_name];
  };
  const link = async (email: string, confirmed = 0) => {
    const { link_state } = await ask(`submit_link_account_email/${confirmed}`, { email });
    return [link_state.txn, link_state.show_continue];
  };
  expect(await home()).toEqual([true, undefined]);
  expect(await link('nobody', 1)).toEqual([false, undefined]);
  expect(await link('kari@gmial.com')).toEqual([false, true]);
  expect(await link('kari@gmial.com', 1)).toEqual([true, undefined]);
  expect(await link('kari@example.com')).toEqual([false, undefined]);
  expect([await home(), await home()]).toEqual([
    [false, '25 Favor Points'],
    [false, undefined],
  ]);
  expect([player.favorPoints, player.record().has_email]).toEqual([45, true]);
});
