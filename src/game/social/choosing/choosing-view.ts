import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { showCard } from '../../application/navigation/show-card';
import { type ViewEvent, ZEPView } from '../../views/zep-view';
import { faceOfAlly } from '../ally';
import type { Ally } from '../answers';

/** Ids and classes of the elements on a screen. */
interface ElementNames {
  /** Class of a player's row. */
  player: string;
  /** Start of a row's id, before the player's id. */
  id_prefix: string;
  /** Ids of the buttons that select all players, and none. */
  all: string;
  none: string;
  /** Class of the button that sends. */
  send: string;
  /** Text before a player's level. */
  level: 'choosing.level' | 'choosing.lvl';
}

/**
 * Base of the screens on which players select others, to send something to all of them. A screen draws `rows` into a
 * list and the `dock` below it, and then calls `updateSelection`.
 */
export abstract class ChoosingView extends ZEPView {
  protected abstract readonly names: ElementNames;
  /** Ids of the selected players, in the order of selection. */
  protected readonly user_ids = new Set<string>();

  toggleUserSelection({ currentTarget }: ViewEvent): void {
    const { uid = '' } = currentTarget.dataset;
    if (this.user_ids.has(uid)) this.deselectUser(uid);
    else this.selectUser(uid);
  }

  selectUser(id: string): void {
    if (this.isFull) showCard('friend_limit');
    else this.user_ids.add(id);
    this.updateSelection();
  }

  deselectUser(id: string): void {
    this.user_ids.delete(id);
    this.updateSelection();
  }

  /** Selects all players that match the search, up to the limit. */
  selectAll(): void {
    for (const id of this.visibleIds) if (!this.isFull) this.user_ids.add(id);
    if (this.visibleIds.some((id) => !this.user_ids.has(id))) showCard('friend_limit');
    this.updateSelection();
  }

  deselectAll(): void {
    for (const id of this.visibleIds) this.user_ids.delete(id);
    this.updateSelection();
  }

  protected rows(players: readonly Ally[]): Markup {
    const { player: tap, id_prefix, level } = this.names;
    const vars = { tap, id_prefix, level: this.getText(level), players: players.map(faceOfAlly) };
    return this.markup('choose_players_template', 'choosing', vars);
  }

  protected dock(title: string): Markup {
    return this.markup('choosing_dock_template', 'choosing', { ...this.names, title });
  }

  /** Marks the selected rows, and updates the buttons below the list. */
  protected updateSelection(): void {
    const { names, user_ids, visibleIds: listed } = this;
    this.playerRows.each((_, row) => void $(row).toggleClass('chosen', user_ids.has(row.dataset.uid ?? '')));
    const hasAll = listed.some((id) => user_ids.has(id)) && (this.isFull || listed.every((id) => user_ids.has(id)));
    this.$(`#${names.all}`).toggleClass('hide', hasAll).prop('disabled', !listed.length);
    this.$(`#${names.none}`).toggleClass('hide', !hasAll);
    this.$(`.${names.send}`).prop('disabled', !user_ids.size).find('.amount').text(`${user_ids.size}/${this.limit}`);
  }

  protected removeSentUsers(): void {
    this.playerRows.filter('.chosen').parent().remove();
    this.user_ids.clear();
    this.updateSelection();
  }

  private get limit(): number {
    return this.framework.config('friend_invite_limit');
  }

  private get isFull(): boolean {
    return this.user_ids.size >= this.limit;
  }

  private get playerRows(): JQuery {
    return this.$(`.${this.names.player}`);
  }

  /** Ids of the players that match the search. */
  private get visibleIds(): string[] {
    return this.playerRows
      .filter((_, row) => !row.closest('.hide'))
      .get()
      .map(({ dataset }) => dataset.uid ?? '');
  }
}
