import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { asked } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { fightResult, footer, home, inlineCard } from '../navigation/screens';
import { player } from './player';

test('who signs in next finds nothing of the last player, and spends none of their own', async () => {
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
  expect(asked()).not.toContain('do_allocate_stats/');
  fightResult().openAchievements();
  expect(text('#inline_card_container')).not.toContain('Ten wolves');
  home().showFaction();
  expect(asked()).not.toContain('load_faction/9');
});
