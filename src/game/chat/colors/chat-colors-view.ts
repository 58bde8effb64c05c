import { player } from '../../application';
import { formatShort } from '../../application/formatting/number-formats';
import { chat } from '../../application/navigation/screens';
import { loadInto, showOfferRefusal } from '../../shell';
import { type ChatAnswer, type ChatColors, nameColor, type ShopRecord, shopIn } from '../../shell/chat';
import { showRefusal } from '../../views/notices';
import { askInBackground } from '../../views/requests';
import { flagIn, isEmpty, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { ChatPage } from '../frame/chat-page';
import { chatEngine } from '../screens';
import type {} from './answers';

/** Colours from this id on belong to a season. */
const FIRST_SEASONAL_ID = 100;
/** Colours from this id on are only listed for their owners. */
const FIRST_SPECIAL_ID = 1000;

/** The shop for the colours of names in the chat. */
@view<ChatColorsView>({ events: { 'click .equip_color': 'equipColor', 'click .purchase_color': 'buyColor' } })
export class ChatColorsView extends ChatPage {
  /** Colours in the shop, by id. */
  chat_shop_details: ChatColors = {};
  private chat_colors_owned: number[] = [];
  private chat_color_equipped = 1;
  private user_expiring_chat_colors: NonNullable<ChatAnswer['user_expiring_chat_colors']> = [];

  /** Updates the shop. Fields that the answer lacks stay as they are. */
  update({ store_details, owned_chat_colors, chat_color_equipped, user_expiring_chat_colors }: ShopRecord): void {
    if (store_details) this.chat_shop_details = store_details;
    if (owned_chat_colors) this.chat_colors_owned = listOf(owned_chat_colors).map(numberIn);
    if (chat_color_equipped) this.chat_color_equipped = numberIn(chat_color_equipped);
    if (user_expiring_chat_colors) this.user_expiring_chat_colors = listOf(user_expiring_chat_colors);
  }

  override render(): void {
    if (!this.framework.config('chat_shop_enabled')) {
      chat().render('world');
      return;
    }
    this.open({ title: this.getText('chat.shop'), content_html: this.markup('chat_colors_template', 'chat') });
    chatEngine().emit('shop');
    if (Object.keys(this.chat_shop_details).length) {
      this.drawColors();
      return;
    }
    loadInto(this, '#chat_colors', 'do_load_mobile_chat/', (answer) => {
      this.update(shopIn(answer));
      this.drawColors();
    });
  }

  async equipColor(tap: ViewEvent): Promise<void> {
    const path = `do_equip_chat_color/${idOf(tap)}` as const;
    const chat_color_equipped = await this.transact(tap, path, {
      expects: 'equipped_color',
      suppress_load_fn: true,
      refresh: () => this.reload(),
    });
    if (chat_color_equipped) this.refreshColors({ chat_color_equipped });
  }

  /** Buys a colour, but doesn't equip it. The purchase is stored even if the player has left the shop by then. */
  async buyColor(tap: ViewEvent): Promise<void> {
    const id = idOf(tap);
    const owned_chat_colors = await this.transact(tap, `do_purchase_chat_store_color/chat_color_purchase/${id}`, {
      suppress_load_fn: true,
      expects: 'updated_color_array',
      refused: (_msg, { error_message, chat_shop_closed }) => {
        if (flagIn(chat_shop_closed) && !error_message) showRefusal(this.getText('chat.shop_closed_title'));
        else showOfferRefusal(this.chat_shop_details[id]?.cost, error_message);
      },
      refresh: () => this.reload(),
    });
    if (owned_chat_colors) this.refreshColors({ owned_chat_colors });
  }

  private async reload(): Promise<void> {
    this.refreshColors(shopIn((await askInBackground('do_load_mobile_chat/', { repeats: true })) ?? {}));
  }

  private refreshColors(shop: ShopRecord): void {
    this.update(shop);
    this.drawColors();
  }

  private drawColors(): void {
    const { name, offer_num } = player().attributes;
    const points = formatShort(offer_num);
    const isOpen = this.framework.config('chat_shop_purchase_types').includes('chat_color_purchase');
    const rows = Object.entries(this.chat_shop_details)
      .map(([id, color]) => ({ ...color, id: Number(id) }))
      .filter(({ id }) => id < FIRST_SPECIAL_ID || this.chat_colors_owned.includes(id))
      .sort(({ id: one }, { id: other }) =>
        one >= FIRST_SEASONAL_ID || other >= FIRST_SEASONAL_ID ? other - one : one - other,
      )
      .map((color) => ({
        ...color,
        name: color.name || name,
        color_class: nameColor(color.id, this.chat_shop_details),
        equipped: color.id === this.chat_color_equipped,
        owned: this.chat_colors_owned.includes(color.id),
        is_sold: isOpen && !isEmpty(color.cost),
        expiry:
          color.id >= FIRST_SPECIAL_ID &&
          this.user_expiring_chat_colors.find(({ id }) => numberIn(id) === color.id)?.message,
      }));
    this.$('#chat_colors').html(this.markup('chat_color_rows_template', ['chat', 'global'], { rows, points }));
  }
}

const idOf = ({ currentTarget }: ViewEvent): number => numberIn(currentTarget.dataset.id);
