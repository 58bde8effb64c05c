/*
 * Plays the skill card in a started game with prepared server answers, and checks its warnings,
 * buttons, refusals and highlights. The helper opens the card several times within one game,
 * because flags kept from one visit decide what the next one shows. Tests that spend points start
 * their own game, since the answer to the saved steps matters there.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text } from '../../testing/player';
import { requestedPaths } from '../../testing/server';
import { inlineCard } from '../application/navigation/screens';
import type { SkillBalance, SkillRecord } from './answers';

/**
 * All five must be set: with one missing, the card notes the skills as locked for the next visit.
 */
const FREE: SkillRecord = {
  en_unlocked: true,
  st_unlocked: true,
  hp_unlocked: true,
  att_unlocked: true,
  def_unlocked: true,
};

/** Opens the card once for each record of skills, and returns what `seen` read each time. */
async function open<T>(lvl: number, balance: SkillBalance, each: SkillRecord[], seen: () => T): Promise<T[]> {
  // Started once for all visits, so that flags set on one visit still count on the next.
  const server = await startGame({ answers: { 'check_skill_balance/': balance } });
  const shown = [];
  for (const skills of each) {
    inlineCard().model.set({ lvl, skl: 5, skills });
    inlineCard().render('skills');
    await server.idle();
    shown.push(seen());
    inlineCard().dismissCard();
  }
  return shown;
}

const BOTH = { low_fight: true, low_hp: true };
// Levels 10 and 11 lie on both sides of the limit. With both skills low, the first visit uses up
// the fight warning, the second the health warning, and the third has none left.
test.each<[string, number, SkillBalance, string[]]>([
  ['players of low levels get no warning', 10, BOTH, ['', '', '']],
  ['each warning appears once, one at a time', 11, BOTH, ['WARNING!', 'LOW HEALTH!', '']],
  ['players are only warned about skills that are low', 11, { low_hp: true }, ['LOW HEALTH!', '', '']],
])('%s', async (_what, lvl, balance, warnings) => {
  const bubble = () => $('#skill_balance_modal_container h3').text();
  expect(await open(lvl, balance, [FREE, FREE, FREE], bubble)).toEqual(warnings);
});

// Level 5 is too low for automatic warnings, so the bubbles come from the taps. The second
// replaces the first.
test('players can open the warnings again and close them with a tap', async () => {
  const told = await open(5, BOTH, [FREE], () =>
    ['.bb_low_health_button', '#show_low_stats_button', '#skill_balance_modal_container .button'].map((button) => {
      $(button).trigger('click');
      return $('#skill_balance_modal_container h3').text();
    }),
  );
  expect(told).toEqual([['LOW HEALTH!', 'WARNING!', '']]);
});

test('the skills are listed even without a skill record, and keep their buttons if an answer has none', async () => {
  const att_action = [{ type: 'att-min', class: 'red', text: '1' }] as const;
  const skills: SkillRecord = { ...FREE, att_action: [...att_action] };
  const shown = () => [$('#lvl_up_skill_container h3').length, $('.skill-action').length];
  expect(await open(10, {}, [null as never, skills], shown)).toEqual([
    [5, 0],
    [5, 1],
  ]);

  // One point and a step that costs one leave 1 - 1 = 0, so a single tap sends the steps.
  const server = await startGame({
    answers: { 'check_skill_balance/': {}, 'do_allocate_stats/': { user: { skl: 1 } } },
  });
  inlineCard().model.set({ lvl: 10, skl: 1, skills });
  inlineCard().render('skills');
  await server.idle();
  await tap('.skill-action');
  expect([requestedPaths().at(-1), $('.skill-action').length]).toEqual(['do_allocate_stats/', 1]);
});

test('steps are refused at once if their points turn out to be spent on another device', async () => {
  const server = await startGame({
    answers: { 'check_skill_balance/': {}, 'do_allocate_stats/': { txn: false, msg: 'Already spent.' } },
  });
  const att_action = [{ type: 'att-min', class: 'red', text: '1' }] as const;
  inlineCard().model.set({ lvl: 10, skl: 6, att: 5, skills: { ...FREE, att_action: [...att_action] } });
  inlineCard().render('skills');
  await server.idle();
  // Looked up anew for each tap, because every step redraws the buttons. 6 - 3 leaves three
  // points, so nothing is sent yet.
  for (const _step of [1, 2, 3]) $('.skill-action').trigger('click');
  // Now 1 - 3 = -2 points are left, which makes the card send its steps.
  inlineCard().model.set({ skl: 1, att: 10 });
  await server.idle();
  expect(text('#attribute_response_panel_contents')).toContain('Already spent.');
  expect([text('#alert_user_skill_points'), text('#att_val')]).toEqual(['1', '10']);
});

test('the fight skills are highlighted when they have been unlocked', async () => {
  const lit = () => $('#lvl_up_skill_container .chosen h3').text();
  // The second visit notes the lock, the third finds it lifted and removes the note, so the fourth
  // highlights nothing.
  expect(await open(10, {}, [FREE, { en_unlocked: true }, FREE, FREE], lit)).toEqual([
    '',
    '',
    'HealthAttackDefense',
    '',
  ]);
});
