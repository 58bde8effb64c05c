import { feed } from './feed';
import { bossInfo } from './info';
import { requests } from './requests';
import { sharing } from './sharing';

/** Requests around a battle: its feed, details, help and sharing. */
export const extras = [bossInfo, feed, requests, sharing].flat();
