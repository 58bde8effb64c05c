import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';

export interface Gain {
  /** Name of the changed value, which also identifies its box: "en" for energy. */
  key: string;
  /** Negative for a loss. */
  change: number;
  /** Text to show instead of the number. */
  text?: string;
  isRefill?: boolean;
}

/**
 * Shows for two seconds what the player has just won or lost, over the boxes of a header:
 *
 *   gains = new Gains((key) => `#arena_${key}`, '#battle_arena_header_container');
 */
export class Gains {
  private overlays = $();
  private timeout = 0;

  constructor(
    private readonly boxOf: (key: string) => string,
    private readonly container: string,
  ) {}

  show(gains: Gain[]): void {
    this.clear();
    this.schedule(100, () => {
      if (gains.some(({ isRefill }) => isRefill)) OrrinMobile.playSoundEffect('attribute_refill');
      this.overlays = $(gains.map((gain) => this.draw(gain)).join('')).appendTo(this.container);
      this.schedule(1000, () => this.fadeOut());
    });
  }

  clear(): void {
    clearTimeout(this.timeout);
    this.overlays.remove();
  }

  private draw({ key, change, text = signed(change) }: Gain): Markup | '' {
    const box = $(this.boxOf(key));
    if (!box.length) return '';
    const place = { offset: box.offset(), width: box.innerWidth(), height: box.innerHeight() };
    const template = change > 0 ? 'header_val_pos_template' : 'header_val_neg_template';
    return OrrinMobile.framework.html(template, { key, val: text, ...place });
  }

  private fadeOut(): void {
    if (!OrrinMobile.shouldDisableAnimations()) this.overlays.addClass('fade-out');
    this.schedule(1000, () => this.clear());
  }

  private schedule(milliseconds: number, step: () => void): void {
    this.timeout = window.setTimeout(step, milliseconds);
  }
}

/** Adds a plus sign to gains: "+5". Losses and shortened numbers such as "12.3k" stay as they are. */
function signed(change: number): string {
  const text = String(OrrinMobile.formatNumber(change));
  return /^\d+$/.test(text) ? `+${text}` : text;
}
