import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { held, idle, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';

const page = (message: string) => ({ blocks: [{ id: 1, header: 'Island', parts: [{ message }] }] });

test('the info shows the tab that was tapped last, and loads each page only until it has content', async () => {
  const rules = held({ event_name: 'Rules', rows: [{ even: 0, cols: [{ title: 'Boats', amount: 12 }] }] });
  const server = await startGame({
    answers: {
      'get_event_info/tutorial': { ...page('Row.'), tutorial_video_url: 'javascript:alert(1)' },
      'get_event_info/rules': rules,
      'get_event_info/about': {},
    },
  });
  const info = OrrinMobile.framework.getPersistentView('battle_royale_event_info_view', 'BattleRoyaleEventInfoView');
  if (info) info.render();
  await idle();
  expect($('iframe').length).toBe(0);
  $('[data-name=rules]').trigger('click');
  $('[data-name=tutorial]').trigger('click');
  rules.release();
  await idle();
  expect(text('#br_event_info_content')).toBe('Island Row.');

  await tap('[data-name=about]');
  expect(text('#br_event_info_content')).toBe('Island Row.');
  server.answers['get_event_info/about'] = page('Why not?');
  await tap('[data-name=about]');
  await tap('[data-name=rules]');
  expect(text('#br_event_info_content')).toBe('Rules Boats 12');
  expect(requestedPaths().filter((path) => path === 'get_event_info/rules')).toHaveLength(1);
});
