import $ from 'jquery';
import { OrrinMobile } from '../../application';
import type { Stat } from './header-model';

export interface Gain {
  /** Which box shows it. */
  key: Stat | 'fp';
  /** Below 0 for a loss. */
  change: number;
  /** Stands in place of the number. */
  text?: string;
  isRefill?: boolean;
}

/** Screens whose own header shows what is won and lost. */
const OTHER_HEADERS = '#minigame_header_container, #faction_wars_header_container, #battle_arena_header_container';

/** What the player has just won or lost, laid over the boxes for a moment. */
export class Gains {
  private overlays = $();
  private next_step = 0;

  show(gains: Gain[]): void {
    this.clear();
    if ($(OTHER_HEADERS).length) return;
    this.after(100, () => {
      if (gains.some(({ isRefill }) => isRefill)) OrrinMobile.playSoundEffect('attribute_refill');
      this.overlays = $(gains.map(draw).join('')).appendTo('#game_container');
      this.after(1000, () => this.fade());
    });
  }

  clear(): void {
    clearTimeout(this.next_step);
    this.overlays.remove();
  }

  private fade(): void {
    if (!OrrinMobile.shouldDisableAnimations()) this.overlays.addClass('fade-out');
    this.after(1000, () => this.clear());
  }

  private after(milliseconds: number, step: () => void): void {
    this.next_step = window.setTimeout(step, milliseconds);
  }
}

function draw({ key, change, text = signed(change) }: Gain): string {
  const box = $(`#header_${key}_container`);
  const place = { offset: box.offset(), width: box.innerWidth(), height: box.innerHeight() };
  const template = change > 0 ? 'header_val_pos_template' : 'header_val_neg_template';
  return OrrinMobile.framework.html(template, { key, val: text, ...place });
}

/** "+5", "-5", but "12.3k". */
function signed(change: number): string {
  const text = String(OrrinMobile.formatNumber(change));
  return /^\d+$/.test(text) ? `+${text}` : text;
}
