import { expect, test } from 'vitest';
import { AppConfig } from '../game/config';
import { openPage } from '../testing/page';

const { universal_link_domain: WEB, custom_link_domain: SHORT, branch_link_domain: BRANCH } = AppConfig.branch_settings;

test.each<[link: string, data: object | null, route: string[] | false, params: object | false]>([
  ['skarnvaldapp://boss/raid/77?t_1=fb&t_2=feed', null, ['boss', 'raid', '77'], { t_1: 'fb', t_2: 'feed' }],
  [`https://${WEB}/faction/12/`, null, ['faction', '12'], false],
  [`https://${SHORT}/gift/9/?from=${SHORT}`, null, ['gift', '9'], false],
  [`https://${BRANCH}/X?tag=old`, { campaign_id: 5, tag: 'new' }, ['X'], { campaign_id: 5, tag: 'new' }],
  ['profile/view/42', null, ['profile', 'view', '42'], false],
  ['skarnvaldapp://?tag=abc', null, [''], { tag: 'abc' }],
  ['news?x&y=&=z&n=1&n=2=3&text=a%20b', null, ['news'], { n: '2', text: 'a%20b' }],
  [`https://${WEB}/http://apps.example.com/skarnvald/boss/7`, null, ['boss', '7'], false],
  [`https://${WEB}/http://www.example.com/apps/skarnvald/boss/7`, null, ['boss', '7'], false],
  [`https://${WEB}//`, { campaign_id: 5 }, false, false],
])('%s is split into route and parameters', async (link, data, route, params) => {
  const framework = await openPage();
  framework.writeString('open_url', link);
  if (data) framework.writeObject('open_url_data', data);
  framework.checkDeepLink();
  expect(framework.getDeepLinkArray()).toEqual(route);
  expect(framework.getDeepLinkParams()).toEqual(params);
});

test('a link is deleted after reading, unless the caller wants to keep it', async () => {
  const framework = await openPage();
  framework.writeString('open_url', 'boss/7');
  framework.writeObject('open_url_data', { tag: 'a' });
  framework.checkDeepLink(false);
  framework.clearDeepLink();
  expect(framework.getDeepLinkArray()).toBe(false);

  framework.checkDeepLink();
  expect([framework.getDeepLinkArray(), framework.getDeepLinkParams()]).toEqual([['boss', '7'], { tag: 'a' }]);
  expect([framework.getString('open_url'), framework.getString('open_url_data')]).toEqual([false, false]);
  framework.checkDeepLink();
  expect([framework.getDeepLinkArray(), framework.getDeepLinkParams()]).toEqual([false, false]);
});

test('a link still works if the data stored with it is unreadable', async () => {
  const framework = await openPage();
  framework.writeString('open_url', 'boss/7');
  framework.writeString('open_url_data', '{"tag":');
  framework.checkDeepLink();
  expect([framework.getDeepLinkArray(), framework.getDeepLinkParams()]).toEqual([['boss', '7'], false]);
  expect(framework.getString('open_url_data')).toBe(false);
});
