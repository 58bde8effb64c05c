import { CHAT_COLORS } from './chat-colors';
import { fullAddress, settings } from './settings';

const chat_shop_colors: Record<string, { color: string; id: number }> = Object.fromEntries(
  Object.entries(CHAT_COLORS).map(([id, color]) => [id, { color, id: Number(id) }]),
);

const { dev, prod } = settings.chat;

export const chat = {
  chat_shop_enabled: true,
  chat_shop_purchase_types: ['chat_color_purchase'],
  chat_shop_colors,
  /** URLs by environment and by the protocol of the page. */
  chat_url_settings: {
    dev: { http: fullAddress(dev.http), https: fullAddress(dev.https) },
    prod: { http: fullAddress(prod.http), https: fullAddress(prod.https) },
  },
};
