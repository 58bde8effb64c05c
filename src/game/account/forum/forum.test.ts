import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { page } from '../../../platform';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { fails, type GameServer } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { screen } from '../../application/navigation/screens';
import type { ForumAccount } from './answers';

const discourse = screen('discourse_view', 'DiscourseView');
const staff = screen('forum_view', 'ForumView');

afterEach(() => {
  vi.restoreAllMocks();
});

test('an account is created when all fields are filled in', async () => {
  const server = await startGame({ answers: { get_discourse_account: { discourse_account: false } } });
  discourse().render(false);
  const marks = () =>
    $('.mark')
      .not('.hide')
      .toArray()
      .map(({ id }) => id);
  const fill = (...values: string[]) =>
    $('#discourse_content input').each(
      (index, field) =>
        void $(field)
          .val(values[index] ?? '')
          .trigger('input'),
    );
  const send = async () => {
    tap('#bb_create_account');
    await server.idle();
  };
  server.requests.length = 0;
  fill('  ', '', '..');
  await send();
  expect([marks(), server.requests]).toEqual([['name_empty', 'email_empty', 'username_empty'], []]);

  fill('Liv', 'liv@example.com', 'a/b ?#%20');
  const path = 'create_discourse_account/Liv/liv%40example.com/a%2Fb%20%3F%23%2520';
  server.answers[path] = fails(500);
  await send();
  expect($('#error_message').text()).toContain("can't be reached");
  server.answers[path] = { result: { account_successfully_created: false, message: 'Taken' } };
  await send();
  expect([$('#error_message').text(), $('#name_field').val()]).toEqual(['Taken', 'Liv']);
  server.answers[path] = { result: { account_successfully_created: true } };
  await send();
  expect($('#discourse_content').text()).toContain('Account Created Successfully!');
  expect($('#discourse_content').text()).toContain('a/b ?#%20');
});

test.each([
  ['an account that exists after a lost answer is shown', { username: 'liv' }, 'Forum Account Exists'],
  ['without an account, the form keeps the reason for the refusal', {}, 'Taken'],
])('%s', async (_title, data, shown) => {
  const server = await startGame({
    answers: {
      'create_discourse_account/Liv/liv/liv': { result: { account_successfully_created: false, message: 'Taken' } },
      get_discourse_account: { discourse_account: { data: data as ForumAccount } },
    },
  });
  discourse().render(false);
  $('#discourse_content input').each((index, field) => void $(field).val(['Liv', 'liv', 'liv'][index] ?? ''));
  tap('#bb_create_account');
  await server.idle();
  expect($('#discourse_content').text()).toContain(shown);
});

test.each([
  [true, 'text-moss'],
  [false, 'text-blood'],
])("the server's message about a password reset is shown, sent: %s", async (password_reset_sent, color) => {
  const result = { password_reset_sent, message: 'So it is' };
  const server = await startGame({ answers: { 'send_discourse_password_reset_email/liv%2F7': { result } } });
  discourse().render({ data: { name: 'Liv', email: 'liv@example.com', username: 'liv/7' } });
  tap('.bb_send_password_reset');
  await server.idle();
  expect([$('#password_reset_text').text(), $('#password_reset_text p').attr('class')]).toEqual(['So it is', color]);
});

const TOOLS = `<input id="forum_button_data"><b class="forum_button" data-option="2" onclick="x()">Play as</b>
  <b class="forum_button" id="loading-screen-admin-toggle" data-option="4"></b>`;

async function openTools(response: string | false = TOOLS): Promise<GameServer> {
  const show_forum = ({ data }: { data: object }) =>
    'option' in data ? { response: true, option: Number(data.option) } : { response };
  const server = await startGame({ answers: { show_forum } });
  staff().render();
  await server.idle();
  return server;
}

test.each([
  ['1007', '1007'],
  ['Liv', false],
])('staff who enter %s play as that player after a restart', async (typed, stored) => {
  const server = await openTools();
  const reload = vi.spyOn(page, 'reload').mockReturnValue();
  const { framework } = OrrinMobile;
  framework.setFlag('mine');
  $('#forum_button_data').val(typed);
  tap('[data-option="2"]');
  await server.idle();
  expect(reload).toHaveBeenCalledOnce();
  expect([framework.getString('alt_login_id'), framework.isFlagSet('mine')]).toEqual([stored, false]);
});

test('a tool only works if the server allows it', async () => {
  const server = await openTools();
  const isOff = () => OrrinMobile.framework.isFlagSet('loading_overlay_off');
  tap('#loading-screen-admin-toggle');
  await server.idle();
  expect([isOff(), $('#loading-screen-admin-toggle').text()]).toEqual([true, expect.stringContaining('currently off')]);
  server.answers.show_forum = { response: 'true', option: 4 };
  tap('#loading-screen-admin-toggle');
  await server.idle();
  expect(isOff()).toBe(true);
});

test('players without tools only see the link to the forum', async () => {
  await openTools(false);
  expect(
    $('#forums_content')
      .children()
      .toArray()
      .map(({ id }) => id),
  ).toEqual(['forum_link']);
});
