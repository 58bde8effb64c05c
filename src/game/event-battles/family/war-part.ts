import $ from 'jquery';
import type { DataArgs } from '../../../framework/events';
import type { Markup, TemplateId } from '../../../framework/names';
import { cover } from '../../application';
import { ZEPView } from '../../views/zep-view';
import type { BaseWars } from './base-wars';
import type { WarEvents, WarKey } from './events';

/** Any part of a war's screen. */
export abstract class WarPart extends ZEPView {
  /** The war itself. */
  parent!: BaseWars;

  postInit({ parent }: { parent: BaseWars }): void {
    this.parent = parent;
  }

  get key(): WarKey {
    return this.parent.key;
  }

  /** With the war's own texts, its key for ids, and whether who fights in it has a flag rather than a face. */
  protected draw(template: TemplateId, vars: object = {}): Markup {
    const { key } = this;
    return this.markup(template, key, { key, has_flags: key === 'faction_wars', ...vars });
  }

  /** Of the last war, or of the one that runs or comes next. */
  protected dateOf(isLast: boolean): string {
    return isLast ? this.parent.getLastFormattedTS() : this.parent.getCurrentFormattedTS();
  }

  protected tell<E extends keyof WarEvents>(event: E, ...data: DataArgs<WarEvents[E]>): void {
    this.parent.tell(event, ...data);
  }

  /** For what only fighters may open: anybody else reads why they can't. */
  protected tellIfFighting(
    event: 'render_chooser' | 'render_feed' | 'render_leaderboard' | 'render_profile' | 'render_results',
  ): void {
    this.tell(this.parent.isFighting ? event : 'locked_war');
  }
}

/** What fills the screen below the header. There is one at a time. */
export abstract class WarBody extends WarPart {
  /** Whatever was there is gone, and what still comes for it draws nothing. */
  protected fill(markup: Markup): void {
    const place = $(`#${this.key}_content_container`).empty();
    this.setElement($(markup).appendTo(place));
  }
}

/** What lies over the war until it is closed by its own button, by going back, or by leaving. */
export abstract class WarLayer extends WarPart {
  protected lay(markup: Markup): void {
    this.$el.remove();
    this.setElement($(markup).appendTo(`#${this.key}_container`));
    cover(this);
  }

  close(): void {
    this.$el.remove();
  }
}
