import type { InfoPage } from '../../src/game/battle-royale/answers';
import { table } from '../world/table';
import { PRICES } from './match';

const block = (id: number, header: string, ...messages: string[]) => ({
  id,
  header,
  parts: messages.map((message) => ({ message })),
});

const RULES: [string, string][] = [
  ['Players in a match', '12'],
  ['Winners', '1'],
  ['Vitality per attack', String(PRICES.attack)],
  ['Vitality for running away', String(PRICES.runaway)],
  ['Seconds until a new pinata appears', '30'],
  ['Oars in each boat', 'Ask Odd'],
];

export const INFO: Record<string, InfoPage> = table({
  tutorial: {
    blocks: [
      block(1, 'Choose a target', 'Tap a player, or use the arrows. Hold an arrow to move faster.'),
      {
        id: 2,
        header: 'Stay alive',
        parts: [
          { message: 'You have three ways to do that:' },
          {
            list: [
              { message: 'A med kit heals you.' },
              { message: 'A vitality boost lets you attack again.' },
              { message: 'A rowing boat hides you for a while. Please bring it back.' },
            ],
          },
        ],
      },
      block(3, 'Mind your <b>axe</b>', 'Your weapon wears out. Check your bag for a better one.'),
    ],
  },
  rules: {
    event_name: 'Twelve Sail, One Returns',
    rows: RULES.map(([title, amount], i) => ({ even: i % 2 === 1, cols: [{ title, amount }] })),
  },
  about: {
    blocks: [
      block(1, 'What can I win?', 'XP in one match, Favor Points in the next.'),
      block(2, 'Why an island?', 'Nobody can storm off in the middle of a fight.'),
      block(3, 'Why a pinata?', 'It was there before us.'),
    ],
  },
});
