// What has happened to a player.
import type { HistoryEntry } from '../../src/game/social/news/answers';
import { answers } from '../answers';
import { type Happening, historyOf } from '../world/history';
import { refusal } from '../world/refusal';

/** What the client offers to do about it. Boosts it knows by themselves. */
const ACTIONS: Partial<Record<string, string>> = { raid: 'attack-user', ally: 'view-profile', gift: 'view-profile' };

const EMPTY: HistoryEntry = { title: 'Empty List', msg: 'Nothing has happened to you yet. Enjoy it.' };

/** Players choose their names. */
export const escaped = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** With the name of the other as a link to them. */
function textOf({ text, other }: Happening): string {
  const words = escaped(text);
  if (!other) return words;
  const name = escaped(other.name);
  return words.replace(name, () => `<a id="view_${other.id}" class="view-profile-action">${name}</a>`);
}

function record(happening: Happening): HistoryEntry {
  const { type, title, other, isOwn, at, mark } = happening;
  const act = ACTIONS[type];
  return {
    title,
    msg: textOf(happening),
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
    const activity = historyOf(player).map(record);
    return { activity: activity.length ? activity : [EMPTY] };
  },
  'delete_history_message/log/:kind/:mark': ({ player }, kind, mark) => {
    const entries = historyOf(player);
    const index = entries.findIndex((entry) => entry.type === kind && String(entry.mark) === mark);
    if (index < 0) return refusal('Nobody remembers that any more.');
    entries.splice(index, 1);
    return { txn: true };
  },
  'delete_all_history_messages/': ({ player }) => {
    historyOf(player).length = 0;
    return { txn: true };
  },
});
