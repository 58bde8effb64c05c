/*
 * Describes a local reminder and types the operations that return one, its id or its key.
 */
import type { Orrin } from './index';

export interface Reminder {
  id: string;
  at: Date;
  /**
   * A literal type: no other number passes the type check.
   */
  badge: 1;
  title?: string;
  data?: { redirect: string };
  text: string;
  icon?: string;
  smallIcon?: string;
  sound: null;
}

/** Local reminders, built but scheduled by nobody yet. */
export const reminders = {
  // The result may be `false`, so test it before reading its fields.
  getNotificationObject(this: Orrin, name: string): Reminder | false {
    throw new Error('not built');
  },

  getNotificationId(this: Orrin, name: string): string | false {
    throw new Error('not built');
  },

  getNotificationKey(this: Orrin, id: string | number): string | false {
    throw new Error('not built');
  },
};
