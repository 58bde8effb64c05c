/*
 * Turns entries of the `local_notifications` table into notification objects, and translates
 * between the name of an entry, which is its key in the table, and its id. Ids are returned as
 * texts, however they are configured. An unknown name or id gives false, so callers must check the
 * result before they use it.
 */
import { isSameId } from '../../views/server-values';
import type { Orrin } from '../orrin';

interface Reminder {
  id: string;
  at: Date;
  badge: 1;
  title?: string;
  data?: { redirect: string };
  text: string;
  icon?: string;
  smallIcon?: string;
  sound: null;
}

/** Local notifications. They are only built here: nothing schedules them yet. */
export const reminders = {
  getNotificationObject(this: Orrin, name: string): Reminder | false {
    const { framework } = this;
    const entry = framework.config('local_notifications')[name];
    if (!entry) return false;
    const { id, interval, title, message, data } = entry;
    // Reminders come ten times as early during development.
    const wait = framework.config('env') === 'dev' ? Math.floor(interval * 100) : interval * 1000;
    // Spreading a falsy value adds nothing, so `title`, `data` and the icons are absent rather
    // than undefined.
    return {
      id: String(id),
      at: new Date(Date.now() + wait),
      badge: 1,
      ...(title && { title }),
      ...(data && { data }),
      text: message || pickRandom(framework.config('local_notification_reengagement_messages')),
      ...(framework.currentTarget() === 'android' && { icon: 'res://icon', smallIcon: 'res://notif_icon' }),
      sound: null,
    };
  },

  getNotificationId(this: Orrin, name: string): string | false {
    const entry = this.framework.config('local_notifications')[name];
    return entry ? String(entry.id) : false;
  },

  getNotificationKey(this: Orrin, id: string | number): string | false {
    const entries = Object.entries(this.framework.config('local_notifications'));
    // If two entries share an id, the first one wins.
    const found = entries.find(([, entry]) => isSameId(entry.id, id));
    return found ? found[0] : false;
  },
};

/**
 * An empty list has no element 0, so the text is then empty.
 */
const pickRandom = (texts: string[]): string => texts[Math.floor(Math.random() * texts.length)] ?? '';
