// Articles of the helpdesk. Titles and bodies are HTML.
import settings from '../../settings.json';
import type { Category } from '../../src/game/account/support/answers';

const { forum_url, support_url, terms_url } = settings.links;

type Text = [title: string, body: string];
const page = (name: string, texts: Text[]) =>
  texts.map(([title, body], index) => ({ id: `${name}_${index}`, title, body }));

export const FAQ = {
  general: page('general', [
    [
      'I have a new phone. Where is my hero?',
      '<p>Still on your old phone, unless you have secured your account. On the old phone:</p><ol><li>open <b>More</b>, then <b>My Account</b>;</li><li>tap <b>Secure Your Account</b>;</li><li>sign in on the new phone with that e-mail.</li></ol>',
    ],
    [
      'Why is the sea so cold?',
      `<p>It has always been like that. The elders keep <a href="${forum_url}">a list of complaints</a>.</p>`,
    ],
    ['May I have two heroes?', '<p>You may. They must not lend each other goats.</p>'],
  ]),
  purchasing: page('purchasing', [
    [
      'I paid, but got nothing',
      `<ul><li>Start the game again: most longships arrive with the next tide.</li><li>Keep the receipt of your store.</li><li>After a day, <a href="${support_url}">write to us</a>.</li></ul>`,
    ],
    [
      'What are Favor Points?',
      '<p>The currency of the gods. It buys:</p><ul><li>full energy, stamina and health;</li><li>rare items in the shop;</li><li>another face, if you are tired of yours.</li></ul>',
    ],
  ]),
  gameplay: page('gameplay', [
    [
      'I am out of energy',
      '<p>A point comes back every three minutes. Meanwhile:</p><ul><li>use a boost that an ally sent;</li><li>fight, which takes <i>stamina</i>;</li><li>look at the fjord.</li></ul>',
    ],
    [
      'An adventure needs a net, but I have none',
      `<p>Tap the picture of what is missing: you can buy it there. More advice is in the <a href="${forum_url}">forum</a>.</p>`,
    ],
  ]),
} satisfies Record<Category, unknown>;

export const TOPICS = [
  {
    id: 1,
    icon: 'adventures',
    name: 'Adventures',
    articles: page('adventures', [
      [
        'How adventures work',
        '<p>Each adventure costs energy and earns you coins and experience. For some you need certain items:</p><ul><li>a <b>ring of amber</b> marks the items that you lack;</li><li>you keep your items. The goat may disagree.</li></ul>',
      ],
      ['Stars', '<p>Do an adventure often enough and you earn a star. With three stars you have mastered it.</p>'],
    ]),
  },
  {
    id: 2,
    icon: 'fight',
    name: 'Fights',
    articles: page('fights', [
      [
        'Who wins?',
        `<p>Your attack is compared with your opponent's defence. A little luck helps. <a href="${forum_url}">Old hands</a> disagree about the luck.</p>`,
      ],
      [
        'Losing',
        '<ul><li>You lose some coins: keep them safe in your hoard.</li><li>You lose some health: it comes back over time.</li></ul>',
      ],
    ]),
  },
  {
    id: 3,
    icon: 'clan',
    name: 'Allies',
    articles: page('allies', [
      [
        'What allies do',
        '<p>They send boosts, help with adventures and remember your birthday. Do the same for them.</p>',
      ],
      [
        'Manners',
        `<p>Be as kind as you would be on a small boat. The <a href="${terms_url}">terms</a> say it in more words.</p>`,
      ],
    ]),
  },
  {
    id: 4,
    icon: 'shop',
    name: 'Trade',
    articles: page('trade', [
      [
        'Coins or Favor Points?',
        '<ul><li>Coins buy what a smith can make.</li><li>Favor Points buy what a smith only talks about.</li></ul>',
      ],
      ['Can I return an axe?', '<p>To its owner, yes.</p>'],
    ]),
  },
];
