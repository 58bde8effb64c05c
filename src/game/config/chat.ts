import { address, settings } from './settings';

/** From 100 the colours of seasons, from 1000 those that only their owners see. */
const colors = {
  1: 'default',
  2: 'grey',
  3: 'hot_pink',
  4: 'indigo',
  5: 'lavender',
  6: 'turqoise',
  7: 'yellow',
  8: 'orange',
  9: 'red',
  10: 'brown',
  100: 'christmas',
  101: 'valentines',
  102: 'stpaddys',
  103: 'easter',
  104: 'june',
  105: 'america',
  106: 'canada',
  107: 'august',
  108: 'september',
  109: 'october',
  110: 'november',
  111: 'may',
  1000: 'bpseason1',
  1001: 'raidwintergames',
  1002: 'bpfreetier',
  1003: 'raidsummergames',
};
const chat_shop_colors: Record<string, { color: string; id: number }> = Object.fromEntries(
  Object.entries(colors).map(([id, color]) => [id, { color, id: Number(id) }]),
);

const { dev, prod } = settings.chat;

export const chat = {
  chat_shop_enabled: true,
  chat_shop_purchase_types: ['chat_color_purchase'],
  chat_shop_colors,
  /** By environment, then by how the page was loaded. */
  chat_url_settings: {
    dev: { http: address(dev.http), https: address(dev.https) },
    prod: { http: address(prod.http), https: address(prod.https) },
  },
};
