import $ from 'jquery';
import type { DataArgs } from '../../../framework/events';
import type { Markup, TemplateId, VarsOf } from '../../../framework/names';
import { addLayer } from '../../application';
import { ZEPView } from '../../views/zep-view';
import type { BaseWars } from './base-wars';
import type { WarEvents, WarKey } from './events';

/** Base of all views that make up a war's screen. */
export abstract class WarPart extends ZEPView {
  parent!: BaseWars;

  postInit({ parent }: { parent: BaseWars }): void {
    this.parent = parent;
  }

  get key(): WarKey {
    return this.parent.key;
  }

  /** Renders a template with the war's texts and key. Fighters have flags in guild wars and faces in the arena. */
  protected warMarkup<T extends TemplateId>(template: T, vars?: VarsOf<T>): Markup {
    const { key } = this;
    return this.markup(template, key, Object.assign({ key, has_flags: key === 'faction_wars' }, vars));
  }

  /** Returns the date of the last war, or else of the current or next one. */
  protected dateOf(isLast: boolean): string {
    return isLast ? this.parent.getLastFormattedTS() : this.parent.getCurrentFormattedTS();
  }

  protected notify<E extends keyof WarEvents>(event: E, ...data: DataArgs<WarEvents[E]>): void {
    this.parent.notify(event, ...data);
  }

  /** Sends an event that only fighters may send. Other players see a card that explains why they can't. */
  protected notifyIfFighting(
    event: 'render_chooser' | 'render_feed' | 'render_leaderboard' | 'render_profile' | 'render_results',
  ): void {
    this.notify(this.parent.isFighting ? event : 'locked_war');
  }
}

/** Base of the views that fill the war's content area, one at a time. */
export abstract class WarBody extends WarPart {
  /** Replaces the content. Answers that still arrive for the old content draw nothing. */
  protected fill(markup: Markup): void {
    const place = $(`#${this.key}_content_container`).empty();
    this.setElement($(markup).appendTo(place));
  }
}

/** Base of the overlays on a war. Their own button, going back and leaving the war close them. */
export abstract class WarLayer extends WarPart {
  protected showLayer(markup: Markup): void {
    this.$el.remove();
    this.setElement($(markup).appendTo(`#${this.key}_container`));
    addLayer(this, { close: this.goBack });
  }

  /** Runs for the device's back button, too, where no tap hides the message. */
  private goBack(): void {
    this.parent.hideMsgContainer();
    this.close();
  }

  close(): void {
    this.$el.remove();
  }
}
