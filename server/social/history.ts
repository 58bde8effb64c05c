// The player's history.
import type { HistoryEntry } from '../../src/game/social/news/answers';
import { answers } from '../answers';
import { escapeHtml } from '../world/escape-html';
import { historyOf, type PlayerEvent } from '../world/history';
import { refusal } from '../world/refusal';

/** The client's button for each type of event. It adds those for boosts by itself. */
const ACTIONS: Partial<Record<string, string>> = { raid: 'attack-user', ally: 'view-profile', gift: 'view-profile' };

const EMPTY: HistoryEntry = { title: 'Empty List', msg: 'Nothing has happened to you yet. Enjoy the peace!' };

/** Returns the event's text as HTML, with the other player's name as a link to their profile. */
function textOf({ text, other }: PlayerEvent): string {
  const words = escapeHtml(text);
  if (!other) return words;
  const name = escapeHtml(other.name);
  return words.replace(name, () => `<a id="view_${other.id}" class="view-profile-action">${name}</a>`);
}

function entryRecord(event: PlayerEvent): HistoryEntry {
  const { type, title, other, isOwn, at, mark } = event;
  const act = ACTIONS[type];
  return {
    title,
    msg: textOf(event),
    ts: at,
    full_ts: mark,
    type,
    ...(other && { u_id: other.id, src: other.picture }),
    ...(type === 'raid' && { tu_id: other?.id }),
    ...(isOwn && { is_own: true }),
    ...(act && { act: { type: act } }),
  };
}

export const history = answers({
  'load_news_new/': ({ player }) => {
    const activity = historyOf(player).map(entryRecord);
    return { activity: activity.length ? activity : [EMPTY] };
  },
  'delete_history_message/log/:kind/:mark': ({ player }, kind, mark) => {
    const entries = historyOf(player);
    const index = entries.findIndex((entry) => entry.type === kind && String(entry.mark) === mark);
    if (index < 0) return refusal('This entry has already been deleted.');
    entries.splice(index, 1);
    return { txn: true };
  },
  'delete_all_history_messages/': ({ player }) => {
    historyOf(player).length = 0;
    return { txn: true };
  },
});
