/*
 * Builds notices from sample events and compares the template and its values. No game is started:
 * the builder only needs a framework on OrrinMobile and a context model, which are set up anew
 * before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';
import type { ContextModel } from '../navigation/context-model';
import { buildTopNotifPayload } from './top-notices';

beforeEach(async () => {
  const framework = await openPage();
  OrrinMobile.framework = framework;
  (framework.fetchObject('context', 'ContextModel') as ContextModel).init(framework);
});

/**
 * One set of values serves all types, since each notice picks only the keys it needs. The markup
 * and the &amp; are there to show that cash and message become plain text.
 */
const notice = (event_type_code: string | number) =>
  buildTopNotifPayload({
    event_type_code,
    event_data_array: {
      '%opponent_alias%': 'Ylva',
      '%cash%': '<b class="gold">1,500</b>',
      '%tier_id%': '7',
      '%message%': '<a onclick="return ajax({})">Bo &amp; Co</a> won',
    },
  });

// toMatchObject ignores further fields, so a row lists only what matters for its type. Type 2
// appears as text and as a number because both must give the same notice.
test.each([
  [
    '2',
    'pvp_top_notif_template',
    { fight_result: 'won', money_result: 'gaining', opponent_name: 'Ylva', cash: '1,500' },
  ],
  [2, 'pvp_top_notif_template', { fight_result: 'won', money_result: 'gaining' }],
  ['3', 'pvp_top_notif_template', { fight_result: 'lost', money_result: 'losing' }],
  ['76', 'battle_pass_top_notif_tier_unlocked_template', { tier: '7', premium: false }],
  ['77', 'battle_pass_top_notif_tier_unlocked_template', { premium: true, game_lang: { unlocked: 'Unlocked!' } }],
  ['79', 'battle_pass_top_notif_challenge_completed_template', { premium: true }],
  ['80', 'faction_raid_top_notif_template', { text: 'Bo & Co won' }],
])('the notice for an event of type %s', (type, template_name, template_vars) => {
  expect(notice(type)).toMatchObject({ template_name, template_vars });
});

test('there is no notice if it is disabled, its screen is open or its type is unknown', () => {
  OrrinMobile.framework.setFlag('fight_alert_disabled');
  OrrinMobile.setInlineContext('battle_pass_view');
  // The flag stops '2', the open battle pass screen stops '78', and '5' belongs to no kind. Type
  // 80 has its own flag, so it still gets through.
  for (const type of ['2', '78', '5']) expect(notice(type)).toEqual({});
  expect(notice('80')).toHaveProperty('template_name');
});
