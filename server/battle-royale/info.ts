import type { InfoPage } from '../../src/game/battle-royale/answers';
import { table } from '../world/table';
import { PRICES } from './match';

const block = (id: number, header: string, ...messages: string[]) => ({
  id,
  header,
  parts: messages.map((message) => ({ message })),
});

const RULES: [string, string][] = [
  ['Places in the boats', '12'],
  ['Places in the boats back', '1'],
  ['Vitality for an attack', String(PRICES.attack)],
  ['Vitality for running away', String(PRICES.runaway)],
  ['Seconds to a new pinata', '30'],
  ['Oars per boat', 'Ask Odd'],
];

export const INFO: Record<string, InfoPage> = table({
  tutorial: {
    blocks: [
      block(1, 'Choose somebody', 'Tap a name, or use the arrows. Hold them when you are in a hurry.'),
      {
        id: 2,
        header: 'Stay alive',
        parts: [
          { message: 'There are three ways:' },
          {
            list: [
              { message: 'A med kit heals you.' },
              { message: 'Vitality lets you strike again.' },
              { message: 'A rowing boat takes you away for a while. Bring it back.' },
            ],
          },
        ],
      },
      block(3, 'Mind your <b>axe</b>', 'It wears out. What lies in your bag may be better by now.'),
    ],
  },
  rules: {
    event_name: 'Twelve Sail, One Returns',
    rows: RULES.map(([title, amount], i) => ({ even: i % 2 === 1, cols: [{ title, amount }] })),
  },
  about: {
    blocks: [
      block(1, 'Why an island?', 'It was the only place where nobody had left their things.'),
      block(2, 'Why a pinata?', 'It was there before us.'),
    ],
  },
});
