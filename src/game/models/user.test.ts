import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../framework/index';
import { openPage } from '../../testing/page';
import { OrrinMobile } from '../application';
import type { PlayerRecord } from './player-record';
import { User } from './user';

let framework: Framework;
let user: User;
/** What was said outside the model, in order, each with the skill points that the model told meanwhile. */
let heard: unknown[][];

beforeEach(async () => {
  framework = await openPage();
  heard = [];
  framework.subscribe({ handleEvent: (...event) => heard.push(event) }, ['goals', 'app_user']);
  vi.spyOn(OrrinMobile, 'logAnalyticsEvent').mockImplementation((...event) => heard.push(event));
  vi.spyOn(OrrinMobile, 'setAnalyticsUserProperty').mockReturnValue();
  OrrinMobile.framework = framework;
  user = new User();
  user.framework = framework;
});
afterEach(() => {
  vi.restoreAllMocks();
});

const quest = (types: number[]) => ({
  types,
  name: 'Hunter',
  subname: 'Win fights',
  progress: { string_p1: '5/5', string_p2: 'fights', percent: 100 },
  rewards: [{ name: 'Axe', image: 'axe.png', quantity: 2 }],
});

test('a finished daily quest is shown between the two pieces of news about it', () => {
  const card = framework.getPersistentView('inline_card', 'InlineCardView');
  if (card) card.render = (...args) => heard.push(args);
  user.set({ daily_quest_complete: [quest([3])], loot_chest_count: 4 });
  expect(heard).toEqual([
    ['set_loot_chest_count', 4],
    [
      'daily_quest_complete',
      expect.objectContaining({
        quest_name: 'Hunter',
        quest_progress_string_count: '5/5',
        reward_quantity: 2,
        loot_chest_quantity: 4,
        game_lang: expect.objectContaining({ quest_title: 'The Gods Quests' }),
      }),
    ],
    ['daily_quest_complete', {}],
  ]);
});
