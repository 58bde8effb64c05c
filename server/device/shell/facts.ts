/** Information from the server about the emulated device. */
export interface Facts {
  target: 'android' | 'ios' | 'amazon-fireos';
  uuid: string;
  appVersion: string;
  buildNumber: string;
}

/** The server adds this constant to the script at each start, since the app may have been rebuilt. */
declare const FACTS: Facts;
export const facts = FACTS;
export const isIos = facts.target === 'ios';
export const isFireOS = facts.target === 'amazon-fireos';
