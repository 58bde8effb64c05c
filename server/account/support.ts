import type { Category, FaqAnswer, HelpCentreAnswer } from '../../src/game/account/support/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { MINUTE, now } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { FAQ, TOPICS } from './articles';

/** Players below this level write a short message instead of a ticket. */
const TICKETS_FROM_LEVEL = 5;
const tickets = createStore((_player: Player) => ({ sentAt: Number.NEGATIVE_INFINITY }));

function faq({ level, name, email }: Player, wanted: string): FaqAnswer {
  const category: Category = Object.hasOwn(FAQ, wanted) ? (wanted as Category) : 'general';
  return {
    articles: FAQ[category],
    category: { [category]: true },
    helpshift_enabled: level >= TICKETS_FROM_LEVEL,
    first_name: name,
    email,
  };
}

const topics = (): HelpCentreAnswer => ({ menu_items: TOPICS.map(({ id, icon, name }) => ({ id, icon, name })) });

export const support = answers({
  'load_kayako_faq/:category': ({ player }, category) => faq(player, category),
  'load_kayako_faq/:category/:form': ({ player }, category) => faq(player, category),
  load_kayako_help: topics,
  'load_kayako_help/:topic': (_request, id) => {
    const topic = TOPICS.find((entry) => String(entry.id) === id);
    return topic ? { category: topic.name, articles: topic.articles } : topics();
  },
  load_tutorial: () => ({ videos: [] }),
  'send_support_email/': ({ text }) =>
    text('body').trim()
      ? { txn_result: true, message: 'Your message is on its way.' }
      : { txn_result: false, message: 'Write a message first.' },
  'do_submit_hs_ticket/': ({ player }) => {
    if (now() - tickets(player).sentAt < MINUTE)
      return refusal("We've just received a ticket from you. Please wait a minute.");
    tickets(player).sentAt = now();
    return { txn: true };
  },
});
