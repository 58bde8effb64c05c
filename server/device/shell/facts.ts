/** What the server knows of the device that it emulates. */
export interface Facts {
  target: 'android' | 'ios' | 'amazon-fireos';
  uuid: string;
  appVersion: string;
  buildNumber: string;
}

/** The server writes them in front of the script, anew for each start: the app may have been built again. */
declare const FACTS: Facts;
export const facts = FACTS;
export const isIos = facts.target === 'ios';
export const isFireOS = facts.target === 'amazon-fireos';
