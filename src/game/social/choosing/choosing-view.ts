import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { showCard } from '../../application/navigation/show-card';
import { type ViewEvent, ZEPView } from '../../views/zep-view';
import { faceOfAlly } from '../ally';
import type { Ally } from '../answers';

/** What the taps of a screen are called. */
interface Names {
  /** The class of a player's row, and what its id begins with. */
  player: string;
  mark: string;
  /** The ids of the buttons that choose all, and none. */
  all: string;
  none: string;
  /** The class of the button that sends. */
  send: string;
  /** What stands before a player's level. */
  level: 'choosing.level' | 'choosing.lvl';
}

/**
 * A list of players to choose from, for what goes to many at once. Whoever derives from it draws `rows` into a list, the
 * `dock` below it, and then says `mark`.
 */
export abstract class ChoosingView extends ZEPView {
  protected abstract readonly names: Names;
  /** In the order in which they were chosen. */
  protected readonly user_ids = new Set<string>();

  toggleUserSelection({ currentTarget }: ViewEvent): void {
    const { uid = '' } = currentTarget.dataset;
    if (this.user_ids.has(uid)) this.deselectUser(uid);
    else this.selectUser(uid);
  }

  selectUser(id: string): void {
    if (this.isFull) showCard('friend_limit');
    else this.user_ids.add(id);
    this.mark();
  }

  deselectUser(id: string): void {
    this.user_ids.delete(id);
    this.mark();
  }

  /** Selects all players that the search leaves in sight, up to the limit. */
  selectAll(): void {
    for (const id of this.listed) if (!this.isFull) this.user_ids.add(id);
    if (this.listed.some((id) => !this.user_ids.has(id))) showCard('friend_limit');
    this.mark();
  }

  deselectAll(): void {
    for (const id of this.listed) this.user_ids.delete(id);
    this.mark();
  }

  protected rows(players: readonly Ally[]): Markup {
    const { player: tap, mark, level } = this.names;
    const vars = { tap, mark, level: this.getText(level), players: players.map(faceOfAlly) };
    return this.markup('choose_players_template', 'choosing', vars);
  }

  protected dock(title: string): Markup {
    return this.markup('choosing_dock_template', 'choosing', { ...this.names, title });
  }

  /** Shows who is chosen, and what can be done now. */
  protected mark(): void {
    const { names, user_ids, listed } = this;
    this.players.each((_, row) => void $(row).toggleClass('chosen', user_ids.has(row.dataset.uid ?? '')));
    const hasAll = listed.some((id) => user_ids.has(id)) && (this.isFull || listed.every((id) => user_ids.has(id)));
    this.$(`#${names.all}`).toggleClass('hide', hasAll).prop('disabled', !listed.length);
    this.$(`#${names.none}`).toggleClass('hide', !hasAll);
    this.$(`.${names.send}`).prop('disabled', !user_ids.size).find('.amount').text(`${user_ids.size}/${this.limit}`);
  }

  protected removeSentUsers(): void {
    this.players.filter('.chosen').parent().remove();
    this.user_ids.clear();
    this.mark();
  }

  private get limit(): number {
    return this.framework.config('friend_invite_limit');
  }

  private get isFull(): boolean {
    return this.user_ids.size >= this.limit;
  }

  private get players(): JQuery {
    return this.$(`.${this.names.player}`);
  }

  /** The ids of those whom the player sees. */
  private get listed(): string[] {
    return this.players
      .filter((_, row) => !row.closest('.hide'))
      .get()
      .map(({ dataset }) => dataset.uid ?? '');
  }
}
