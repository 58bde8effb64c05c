import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { battlePass, inlineCard } from '../../application/navigation/screens';
import type { Campaign, Reward } from './answers';

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
});

const container = () => $('#inline_card_container');
const notice = () => text('#attribute_response_panel_contents .panel-message');
const tapCard = (selector: string) => tap(`#inline_card_container ${selector}`);
const sent = () => server.requests.map(({ path }) => path).filter((path) => path.startsWith('collect'));

const axe: Reward = { name: 'Bearded <b>Axe</b>', image: '/axe.png', item_stats: { atk: 4, def: 0 } };
const coins: Reward = { name: '500 Coins', image: '/coins.png', type: 'cash' };
const one = { reward_id: 1, rewards: [axe] };
const several = { reward_id: 2, rewards: [coins, axe] };
const open = { campaign_id: 7, subtitle: 'Well done', can_collect: { result: true } };

test.each<[string, Campaign, string, string[]]>([
  ['rewards of no type', { ...open, reward_bundles: [one, several] }, 'Well done', ['Collect Reward']],
  ['many rewards', { ...open, c_type: '0', has_multiple_rewards: true }, 'Well done', ['Collect Rewards']],
  ['one bundle to pick', { ...open, c_type: 1, reward_bundles: [one] }, 'Well done', ['Select']],
  [
    'several bundles to pick from',
    { ...open, c_type: '1', reward_bundles: [one, several] },
    'Well done',
    ['Select', 'Select'],
  ],
  [
    'an expired deadline',
    { ...open, can_collect: { result: '0', message: 'Too late' }, reward_bundles: [several] },
    'Too late',
    [],
  ],
  ['no `can_collect`', { campaign_id: 7, reward_bundles: [one] }, 'This reward cannot be collected anymore!', []],
])('a campaign with %s has the right buttons each time it is drawn', (_, campaign, msg, buttons) => {
  const before = structuredClone(campaign);
  for (const _time of [1, 2]) {
    inlineCard().render('campaign_reward_modal', campaign, true);
    const live = container().find('.bb-campaign-reward-collect');
    expect(live.get().map(({ textContent }) => textContent)).toEqual(buttons);
    expect(text(container())).toContain(msg);
    expect(container().find('h3 b').length > 0).toBe(buttons.length > 0 && Boolean(campaign.reward_bundles));
  }
  expect(campaign).toEqual(before);
});

test('the chosen bundle is collected once, and the list of the battle pass is refreshed', async () => {
  const three = { ...axe, qty: 3 };
  const answer = held({
    result: '1' as never,
    message: 'Yours',
    all_inventory: true,
    reward_bundles: [{ rewards: [three] }],
  });
  server.answers['collect_campaign_reward/7/2'] = answer;
  const list = vi.spyOn(battlePass(), 'showRewards').mockReturnValue();
  OrrinMobile.setInlineContext('battle_pass_rewards_view');
  inlineCard().render('campaign_reward_modal', { ...open, c_type: 1, reward_bundles: [one, several] }, true);
  tapCard('[data-bundle_id="2"]');
  tapCard('[data-bundle_id="1"]');
  answer.release();
  await server.idle();
  expect(sent()).toEqual(['collect_campaign_reward/7/2']);
  expect(list).toHaveBeenCalledOnce();
  expect(text(container())).toContain('Yours +3 Bearded Axe 4 0 Arm Items');
});

test.each([
  ['a refusal', { result: false }, 'Something went wrong'],
  ['a lost answer', fails(500), 'lost the connection'],
])('%s closes the card of a campaign and tells the reason', async (_case, answer, reason) => {
  server.answers['collect_campaign_reward/7'] = answer;
  inlineCard().render('campaign_reward_modal', { ...open, reward_bundles: [one] }, true);
  tapCard('.bb-campaign-reward-collect');
  await server.idle();
  expect(notice()).toContain(reason);
  expect(container()).toHaveLength(0);
});

const thing = (name: string) => ({ object: { name, image: 'thing.png', attack: 3, defense: 0 } });
const chest = (name: string) => ({ name, image_path: '/chest.png', qty: 2 });

test('the chosen package is opened, and a refusal closes the card', async () => {
  const items = {
    items: [thing('Axe'), thing('Rusty Key')],
    cash: { value: 2500 },
    loot_cases: [chest('A'), chest('B')],
  };
  const choice = { response: { msg: 'Take one', items: { red: items, blue: {} } } };
  server.answers['collect_reward/red'] = { response: { txn: false, msg: 'Not for you' } };
  inlineCard().render('view_reward', choice);
  expect(
    container()
      .find('li')
      .get()
      .map(({ textContent }) => textContent),
  ).toEqual(['1x Axe', '1x Rusty Key', '2,500 Coins', '2x A']);
  tapCard('[data-id="red"]');
  await server.idle();
  expect([notice(), container().length]).toEqual(['Not for you', 0]);

  inlineCard().render('view_reward', choice);
  server.answers['collect_reward/red'] = { response: { msg: 'Here', items } };
  tapCard('[data-id="red"]');
  await server.idle();
  const won = container()
    .find('.prize')
    .get()
    .map((prize) => text(prize));
  expect(won).toEqual(['Axe 3 0', 'Rusty Key', '2,500 Coins', '2x A']);
});

test.each([
  [
    'opened',
    'Package successfully opened!',
    () => inlineCard().render('view_reward', { response: { items: { 7: {} } } }),
  ],
  ['collected', 'Yours', () => inlineCard().render('campaign_reward_modal', { ...open, reward_bundles: [one] }, true)],
])('a reward %s after its card was replaced is announced in a toast', async (_, told, show) => {
  const answers = [held({ response: { msg: 'Here', items: {} } }), held({ result: true, message: 'Yours' })] as const;
  [server.answers['collect_reward/7'], server.answers['collect_campaign_reward/7']] = answers;
  show();
  tapCard('[data-id="7"], [data-campaign_id="7"]');
  inlineCard().render('modal', 'Somebody calls');
  for (const answer of answers) answer.release();
  await server.idle();
  expect(text(container())).toBe('Somebody calls');
  expect(text('.toast')).toBe(told);
});

test("the card for the first sign-in can't be closed without collecting the reward", () => {
  OrrinMobile.setModalContext('profile_modal_view');
  inlineCard().render('ab_rewards_modal', { reward_desc: 'For you', rewards: [coins] }, true);
  expect(container().find('.alert-close, .bb_close_inline_card')).toHaveLength(0);
  tapCard('#bb_ab_collect_reward');
  expect(text(container())).toContain('Reward claimed successfully!');
  tapCard('.bb_close_inline_card');
  expect(container()).toHaveLength(0);
});
