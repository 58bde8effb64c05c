import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { type Item, itemTile, RARITIES } from './items';

export interface Prize extends Item {
  /** Sets the colour of the card. */
  rarity?: string;
  /** URL of a picture for the back of the card. */
  back?: string;
  /** Marks the most valuable prize, which is larger than the others and appears last. */
  best?: boolean;
  /** Markup below the name, such as a button. */
  below_html?: Markup;
}

interface PrizeRow {
  prizes: Prize[];
  /** Whether the cards start face down, for the player to turn over. */
  isFaceDown?: boolean;
  /** Runs after each turn with the number of cards that are still face down. */
  onTurn?(left: number): void;
}

/** Prizes side by side, with dots below if there are more than three. */
@view<PrizeRowView>({ events: { 'click .prize.down': 'turn' } })
export class PrizeRowView extends ZEPView {
  private row!: PrizeRow;

  postInit(row: PrizeRow): void {
    this.row = row;
  }

  override render(): void {
    const { prizes, isFaceDown } = this.row;
    const cards = prizes.map(({ rarity, best, back, below_html, ...item }) => ({
      ...itemTile(item),
      rarity,
      // Only known rarities are shown as text. The server may send others, which just set a colour.
      tag: rarity && RARITIES.includes(rarity) && rarity,
      best,
      below_html,
      back: isFaceDown && back,
      down: isFaceDown ? 'down flip-loot-card' : '',
    }));
    const arriving = !isFaceDown && !OrrinMobile.shouldDisableAnimations();
    const vars = { prizes: cards, arriving, has_dots: prizes.length > 3 };
    this.$el.html(this.framework.html('prize_row_template', vars));
    this.highlightDot(0);
    this.$('.prizes').on('scroll', ({ currentTarget: { scrollLeft, scrollWidth, clientWidth } }) => {
      this.highlightDot(Math.round((scrollLeft / (scrollWidth - clientWidth)) * (prizes.length - 1)));
    });
  }

  turn({ currentTarget }: ViewEvent): void {
    this.turnOver($(currentTarget));
  }

  turnAll(): void {
    this.turnOver(this.$('.down'));
  }

  private turnOver(cards: JQuery): void {
    cards.removeClass('down').toggleClass('turned', !OrrinMobile.shouldDisableAnimations());
    this.row.onTurn?.(this.$('.down').length);
  }

  private highlightDot(index: number): void {
    this.$('.nav-dots-container > *').removeClass('bg-white-overload').eq(index).addClass('bg-white-overload');
  }
}
