import $ from 'jquery';
import { repeatWhileHeld } from '../../../shell';
import { flagIn, listOf, type Numeric, numberIn } from '../../../views/server-values';
import type { ZEPView } from '../../../views/zep-view';
import { playFlashAnimation } from '../flash';
import type { BattleRoyaleTarget, KillRecord } from '../protocol';

const COLOURS = ['frost', 'ember', 'gold', 'moss'];
const SCROLL_MS = 100;
/** Milliseconds between two steps while an arrow is held. */
const stepDelay = (times: number): number => (times <= 3 ? 250 : 100);

type Direction = 'previousElementSibling' | 'nextElementSibling';

/**
 * The list of opponents and the selected one. After a kill by the player, the target's row shows the rewards and can't
 * be selected any more.
 */
export class TargetList {
  /** Id of the selected target, which is alive. */
  selected: string | undefined;
  /** Ids of targets that have attacked the player. */
  rivals: readonly string[] = [];

  constructor(private readonly match: ZEPView) {}

  draw(targets: BattleRoyaleTarget[], numbers?: Record<string, Numeric> | null): void {
    const living = listOf(targets).filter(({ health }) => numberIn(health) > 0);
    this.selected = (living.find(({ id }) => id === this.selected) ?? living[0])?.id;
    this.list.html(
      listOf(targets)
        .map((target) => this.markup(target, numbers?.[target.id]))
        .join(''),
    );
  }

  update(target: BattleRoyaleTarget): void {
    const { id, healthPercent } = target;
    const row = this.rowOf(id);
    const health = target.health ?? row?.dataset.health;
    const isAlive = numberIn(health) > 0;
    if (!row) {
      if (isAlive && flagIn(target.isPinata)) this.addPinata(target);
    } else if (isAlive) {
      row.dataset.health = `${health}`;
      $(row)
        .toggleClass('evading', flagIn(target.isEvading) ?? false)
        .toggleClass('rival', this.rivals.includes(id));
      $(row).find('.bar > i').width(`${healthPercent}%`);
    } else {
      this.moveSelectionFrom(row);
      row.remove();
    }
  }

  /** Replaces a killed target's row with the rewards. */
  showKillRewards({ id, isPinata, rewards }: KillRecord): void {
    const row = this.rowOf(id);
    if (!row) return;
    this.moveSelectionFrom(row);
    const { lootchests, medkits, items } = rewards ?? {};
    const gains = [
      { count: numberIn(lootchests), name: this.match.getText('battle_royale_kill.lootchests') },
      { count: numberIn(medkits), name: this.match.getText('battle_royale_kill.medkits') },
      { count: listOf(items).length, name: this.match.getText('battle_royale_kill.items') },
    ];
    const text = gains.flatMap(({ count, name }) => (count > 0 ? [`+${count} ${name}`] : [])).join(', ');
    const vars = { id, isPinata, gains: text };
    $(row).replaceWith(this.match.markup('battle_royale_kill_target_result_template', 'battle_royale_kill', vars));
  }

  // --- selection

  select(row: Element): void {
    if (!isAlive(row)) return;
    this.list.children('.selected').removeClass('selected');
    row.classList.add('selected');
    this.selected = idOf(row);
    this.scrollTo(row);
  }

  /** Lets the arrows below the list move the selection. */
  connectArrows(): void {
    for (const arrow of this.match.$('#br_game_select_up, #br_game_select_down')) {
      const direction = arrow.id === 'br_game_select_up' ? 'previousElementSibling' : 'nextElementSibling';
      repeatWhileHeld(arrow, () => this.step(direction), stepDelay);
    }
  }

  /** Selects the next living target. Returns false at the end of the list. */
  private step(direction: Direction): boolean {
    const from = this.selectedRow;
    const row = from ? nextAlive(from, direction) : this.list.children().get().find(isAlive);
    if (row) this.select(row);
    return row !== undefined;
  }

  flash(): void {
    const row = $(this.selectedRow ?? []);
    playFlashAnimation(row, row.hasClass('pinata') ? 'br-target-attack-flash-pinata' : 'br-target-attack-flash');
  }

  private moveSelectionFrom(row: Element): void {
    if (idOf(row) !== this.selected) return;
    this.selected = undefined;
    const next = nextAlive(row, 'previousElementSibling') ?? nextAlive(row, 'nextElementSibling');
    if (next) this.select(next);
  }

  private scrollTo(row: Element): void {
    const [list] = this.list;
    if (!list) return;
    const [band, place] = [list, row].map((element) => element.getBoundingClientRect()) as [DOMRect, DOMRect];
    const above = Math.min(0, place.top - band.top);
    const below = Math.max(0, place.bottom - band.bottom);
    if (above || below) this.list.stop().animate({ scrollTop: list.scrollTop + (above || below) }, SCROLL_MS);
  }

  // --- rows

  private get list(): JQuery {
    return this.match.$('#br_game_fight_list_container');
  }

  private get selectedRow(): HTMLElement | undefined {
    return this.selected === undefined ? undefined : this.rowOf(this.selected);
  }

  /** Finds a target's row, but not that of its rewards. Selectors don't support ids that begin with a digit. */
  private rowOf(id: string): HTMLElement | undefined {
    return this.list
      .children()
      .get()
      .find((row) => isTarget(row) && idOf(row) === id);
  }

  /** Inserts a pinata at a random position. */
  private addPinata(pinata: BattleRoyaleTarget): void {
    const rows = this.list.children().get().filter(isTarget);
    $(rows[Math.floor(Math.random() * rows.length)] ?? []).after(this.markup(pinata));
  }

  private markup(target: BattleRoyaleTarget, number: Numeric = ''): string {
    return this.match.markup('battle_royale_target_row_template', 'battle_royale_game', {
      ...target,
      number,
      name: `${this.match.getText('battle_royale.player_lang')} ${number}`,
      colour: COLOURS[numberIn(number) % COLOURS.length],
      isRival: this.rivals.includes(target.id),
      selected: target.id === this.selected,
    });
  }
}

const idOf = (row: Element): string => row.id.replace(/_row$/, '');

const isTarget = (row: Element): boolean => row.classList.contains('br-game-select-target');

const isAlive = (row: Element): boolean => isTarget(row) && numberIn((row as HTMLElement).dataset.health) > 0;

function nextAlive(from: Element, direction: Direction): Element | undefined {
  for (let row = from[direction]; row; row = row[direction]) if (isAlive(row)) return row;
  return undefined;
}
