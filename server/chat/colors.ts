import { CHAT_COLORS } from '../../src/game/config/chat-colors';
import type { ChatColor } from '../../src/game/shell/chat';
import { answers, extendAnswers } from '../answers';
import { createStore } from '../world';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';

/**
 * Returns a colour's price in Favor Points. Colours from 100 on belong to a season; those from 1000 on aren't for sale.
 */
const priceOf = (id: number): number | undefined => (id < 100 ? 5 : id < 1000 ? 15 : undefined);

const COLORS_FOR_SALE: Record<string, ChatColor> = Object.fromEntries(
  Object.keys(CHAT_COLORS).map((id) => [id, { cost: priceOf(Number(id)) }]),
);

/** The colours that each player owns and wears. Each neighbour has a single one. */
const colorsOf = createStore(({ id, isNeighbour }: Player) => {
  const worn = isNeighbour ? 1 + (id % 10) : 1;
  return { owned: [worn], worn };
});

export const colorOf = (player: Player): number => colorsOf(player).worn;

export const colors = [
  extendAnswers({
    'do_load_mobile_chat/': ({ player }) => ({
      chat_owned_colors: colorsOf(player).owned,
      chat_color_equipped: colorsOf(player).worn,
      mobile_shop_data: COLORS_FOR_SALE,
      user_expiring_chat_colors: [],
    }),
  }),
  answers({
    'do_equip_chat_color/:color': ({ player }, id) => {
      const { owned } = colorsOf(player);
      if (!owned.includes(Number(id))) return {};
      colorsOf(player).worn = Number(id);
      return { equipped_color: Number(id) };
    },
    'do_purchase_chat_store_color/chat_color_purchase/:color': ({ player }, text) => {
      const [id, { owned }] = [Number(text), colorsOf(player)];
      const price = id in COLORS_FOR_SALE ? priceOf(id) : undefined;
      if (price === undefined) return { error_message: "This colour isn't for sale." };
      if (owned.includes(id)) return { error_message: 'You already own this colour.' };
      const { txn, msg } = payFavorPoints(player, price);
      if (!txn) return { error_message: msg };
      owned.push(id);
      return { updated_color_array: owned };
    },
  }),
].flat();
