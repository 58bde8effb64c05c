import { expect, test, vi } from 'vitest';
import { openPage, phone } from '../../../testing/page';
import { recordScreens } from '../../../testing/screens';
import { now } from '../formatting/clock';
import { OrrinMobile } from '../index';
import { player } from './player';

test.each([
  { lvl: 10, asked: true },
  { lvl: 9, asked: false },
  { lvl: 10, rated: 120, requested: 7, asked: true },
  { lvl: 10, rated: 119, asked: false },
  { lvl: 10, requested: 6, asked: false },
  { lvl: 10, device: {}, asked: false },
])(
  'the player is asked to rate the game: $asked, for %o',
  async ({ lvl, rated, requested, device = { device: phone }, asked }) => {
    const framework = await openPage(device);
    OrrinMobile.framework = framework;
    player().set({ lvl }, { silent: true });
    if (rated) framework.writeInteger('last_rated_ts', now() - rated * 86400);
    if (requested) framework.writeInteger('last_rate_request_ts', now() - requested * 86400);
    OrrinMobile.promptForRating();
    expect(framework.isFlagSet('pop_rate_us_modal')).toBe(asked);
  },
);

test.each([
  [{}, 'fb1001', 'Facebook'],
  [{ device: phone }, 'ms1001', 'Play Now or Google'],
])('on %o a player referred by %s is asked once to sign in with %s', async (device, tag, network) => {
  const alert = vi.fn();
  OrrinMobile.framework = await openPage({ ...device, dialogs: { alert, confirm: () => false } });
  OrrinMobile.displayReferralPrompt();
  OrrinMobile.setReferralTag(tag);
  OrrinMobile.displayReferralPrompt();
  OrrinMobile.displayReferralPrompt();
  const text = `You've been referred! Login with ${network} to receive additional referral rewards!`;
  expect(alert.mock.calls).toEqual([[text]]);
});

test('only the first strong item shows the link to the armoury', async () => {
  const framework = await openPage();
  OrrinMobile.framework = framework;
  OrrinMobile.initializeModels();
  const asked = recordScreens(framework);
  for (const att of [14, 15, 16]) OrrinMobile.renderArmableItemModal({ att });
  expect(asked).toEqual([['card.render', 'new_inventory', { att: 15 }]]);
  expect(framework.isFlagSet('arm_modal_quest')).toBe(true);
});
