import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import type { Framework } from '../../framework/index';
import { startGame } from '../../testing/game';
import { OrrinMobile } from '../application';
import { chat } from '../application/navigation/screens';
import { openPanel } from './panels';

let _framework: Framework;

beforeEach(async () => {
  await startGame();
  _framework = OrrinMobile.framework;
});

test('what came of something is told in the words of the server', () => {
  const answer = { response: { txn: false, msg: 'Sigrun is <b>faster</b> than you.' } };
  openPanel('news_panel_view', 'NewsPanelView', (panel) => panel.renderFailure('boost', answer));
  expect($('#panel_contents').text()).toContain(answer.response.msg);
});

test('what is smaller than a screen leaves the player where they are', () => {
  const before = $('#game_content').html();
  chat().renderPrivateMessageComposer({ u_id: 1002, name: 'Old Tove' });
  expect($('#mobile_wrapper').text()).toContain('still to come');
  expect($('#game_content').html()).toBe(before);
});
