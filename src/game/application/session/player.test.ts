import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { held, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { fightResult, footer, header, home, inlineCard, trophies } from '../navigation/screens';
import { player } from './player';

test('the next player sees no data of the previous one, and no pending purchase is sent for them', async () => {
  const en_action = [{ type: 'en-min', class: 'red', text: '+1' }] as const;
  const server = await startGame({
    answers: {
      'check_skill_balance/': {},
      'load_quest/': { quests: [] },
      'load_home_new/': { faction: { in_faction: true, faction_id: 9 } },
      'load_sorted_faction_list/1/member_count/0': { faction_list: { factions: [] } },
    },
  });
  footer().updateChat([{ u_id: 5, msg: 'Our guild attacks at nine' }] as never);
  fightResult().render({}, {
    response: { txn: true },
    target: { u_id: 7 },
    achievements: [{ name_text: 'Ten wolves' }],
  } as never);
  player().set({ skl: 5, skills: { en_action: [...en_action] } });
  inlineCard().render('skills');
  await server.idle();
  await tap('.skill-action');
  player().set({ alert: [{ a_id: 3 }] });

  OrrinMobile.resetUser();
  OrrinMobile.askLogin('logout_all_accounts');
  server.answers['load_home_new/'] = {};
  server.answers['load_user/'] = { user: { u_id: 1002, lvl: 10, char_sel: false, skl: 3 } };
  OrrinMobile.framework.notify('user_authenticated', 'app');
  await server.idle();
  expect(text('#chat_footer_contents')).not.toContain('Our guild');
  inlineCard().render('modal', 'Hello');
  inlineCard().dismissCard();
  await server.idle();
  expect($('#inline_card_container')).toHaveLength(0);
  expect(requestedPaths()).not.toContain('do_allocate_stats/');
  fightResult().openAchievements();
  expect(text('#inline_card_container')).not.toContain('Ten wolves');
  home().showFaction();
  expect(requestedPaths()).not.toContain('load_faction/9');
});

test("the next player doesn't see the trophies, goals or support icon of the previous one", async () => {
  const server = await startGame({
    answers: { get_trophy_case_achievement_data: { trophy_case: [] }, 'load_achievements/': {} },
  });
  trophies().loadTrophyCase();
  header().setGoalIconAccess();
  header().setGoalIconAccessActive(3);
  player().set({ pending_admin_message: true });
  header().render();
  await server.idle();
  expect($('#support_pm_icon, #daily_goals_badge').not('.hide')).toHaveLength(2);

  OrrinMobile.framework.notify('user_authenticated', 'app');
  await server.idle();
  expect($('#support_pm_icon, #daily_goals_badge').not('.hide')).toHaveLength(0);
  server.requests.length = 0;
  trophies().loadTrophyCase();
  await server.idle();
  expect(requestedPaths()).toContain('get_trophy_case_achievement_data');
});

test("a late refusal for the previous session doesn't end the new one", async () => {
  const refusal = held({ invalid: true });
  const server = await startGame({ answers: { load_rivals: refusal } });
  const { framework } = OrrinMobile;
  OrrinMobile.resetUser();
  OrrinMobile.askLogin('logout_all_accounts');
  framework.qAjaxRequest('load_rivals');
  framework.notify('user_authenticated', 'app');
  await vi.waitFor(() => expect(player().isSignedIn()).toBe(true));
  refusal.release();
  await server.idle();
  expect([player().isSignedIn(), OrrinMobile.getCurrentContext()]).toEqual([true, 'home_view']);
});
