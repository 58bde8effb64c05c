import { expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text } from '../../testing/player';
import { fails } from '../../testing/server';
import { OrrinMobile } from '../application';
import { shop } from '../application/navigation/screens';

test('each tab opens its page, and the way back leads to the previous one', async () => {
  const pages = { 'load_offers_new/': { offers: {} }, 'get_crate_list/': {}, 'load_loyalty/': {} };
  const server = await startGame({ answers: { ...pages, view_loot_chest_list: {} } });
  shop().showOffers();
  await server.idle();
  const seen = [];
  for (const tab of ['crates', 'loyalty', 'loot', 'offers']) {
    await tap(`.show-${tab}`);
    seen.push([OrrinMobile.getCurrentContext(), text('.tabs > .chosen'), text('#app_title')].join());
  }
  expect(seen).toEqual([
    'shop_crate_view,Crates,GODS',
    'shop_loyalty_view,Loyalty,GODS',
    'shop_loot_view,Loot,GODS',
    'shop_view,Offers,GODS',
  ]);
  OrrinMobile.revertContext();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), text('.tabs > .chosen')]).toEqual(['shop_loot_view', 'Loot']);
});

test.each(['showOffers', 'showCrates', 'showLoyalty', 'showInventory', 'showLand'] as const)(
  'the player stays on the same screen and sees the reason if %s is refused',
  async (page) => {
    const refused = { txn: false, msg: 'Closed for the feast.' };
    const answers = {
      'load_offers_new/': refused,
      'get_crate_list/': refused,
      'load_loyalty/': refused,
      'load_inventory_new/1': refused,
      'load_land/': refused,
    };
    const server = await startGame({ answers });
    shop()[page]();
    await server.idle();
    expect([OrrinMobile.getCurrentContext(), text('#attribute_response_panel_contents')]).toEqual([
      'home_view',
      expect.stringContaining(refused.msg),
    ]);
  },
);

test('the player stays on the same page if another one fails to load', async () => {
  const server = await startGame({ answers: { 'load_offers_new/': {}, 'get_crate_list/': fails(500) } });
  shop().showOffers();
  await server.idle();
  shop().showCrateShop({ reward_id: 7 });
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), text('.tabs > .chosen')]).toEqual(['shop_view', 'Offers']);
  expect(server.requests.find(({ path }) => path === 'get_crate_list/')?.data).toMatchObject({ reward_id: '7' });
});

test.each([
  ['ios', 'load_offers_new/,get_piggy_bank', 'Break the Bank!'],
  ['web', '', ''],
] as const)(
  'a link to the piggy bank opens it over the offers, but not on the web: %s',
  async (target, asked, title) => {
    const server = await startGame({
      answers: { 'load_offers_new/': { offers: {} }, get_piggy_bank: { amount: 5, max: 50, icon_image: '' } },
    });
    vi.spyOn(OrrinMobile.framework, 'currentTarget').mockReturnValue(target);
    server.requests.length = 0;
    shop().showPiggyBank();
    await server.idle();
    expect([server.requests.map(({ path }) => path).join(), text('#generic_modal_container h2')]).toEqual([
      asked,
      title,
    ]);
  },
);
