import $ from 'jquery';
import type { TemplateId } from '../../../framework/names';
import { enterContext, load } from '../../application';
import { achievements, header } from '../../application/navigation/screens';
import { showRefusal } from '../../shell';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { AchievementTile, TrophyAnswer, TrophySlot } from '../answers';
import { type Achievements, isEarned, parseAchievementData } from '../model';
import { type Button, type Choice, equipButton, isInCase, swapButton } from './buttons';

type TrophyCase = NonNullable<TrophyAnswer['trophy_case']>;

const LAST_CATEGORY = 'last_ach_filter_key';

/** The page where players choose the achievements for their trophy case, which everybody can see. */
@view<EditTrophyCaseView>({
  events: {
    'click .bb-trophy-case-swap-selected': 'updateSelectedTrophyToSwap',
    'click .bb-trophy-case-equip': 'equipAchievementAsTrophy',
    'click .bb-trophy-case-unequip': 'unequipAchievementFromTrophyCase',
    'click .bb-achievement-link': 'spawnAchievementsModal',
  },
})
export class EditTrophyCaseView extends ZEPView {
  /** The places of the trophy case in order. */
  private trophy_case?: TrophySlot[];
  /** The trophy selected for swapping. */
  private choice?: Choice;
  private achievements?: Achievements;
  private latestRequest?: object;

  /** Stores the trophy case if the caller has already loaded it. */
  postInit({ trophy_case }: { trophy_case?: TrophyCase | null } = {}): void {
    if (trophy_case) this.trophy_case = slotsIn(trophy_case);
  }

  /** Opens the page. `selection` is the id of the tapped trophy, if there is one. */
  loadTrophyCase(selection: unknown = false, reload = false): void {
    const choice = typeof selection === 'number' ? { id: selection, isGiven: true } : undefined;
    const open = () => {
      this.choice = choice;
      this.render();
    };
    if (this.trophy_case && !reload) {
      open();
      return;
    }
    load('get_trophy_case_achievement_data', ({ trophy_case }) => {
      if (trophy_case) this.trophy_case = slotsIn(trophy_case);
      open();
    });
  }

  override render(): void {
    header().setTitle(this.getText('header.trophy_case'));
    $('#game_content').html(this.markup('edit_trophy_case_view_template', 'trophy_case'));
    this.setElement($('#edit_trophy_case'));
    this.achievements = undefined;
    this.update();
    enterContext(this, 'inline', 'edit_trophy_case_view');
    this.loadUserAchievements();
  }

  /**
   * Loads the achievements of a category, by default the last one. Returns false if the filter should return to its
   * previous choice.
   */
  async loadUserAchievements(category = this.framework.getString(LAST_CATEGORY) || ''): Promise<boolean> {
    const request = {};
    this.latestRequest = request;
    this.drawPart('#trophy_case_achievement_list', 'trophy_case_achievements_list_loading_template');
    let isShown = false;
    await this.ask(
      `load_achievements/${category}`,
      (answer) => {
        isShown = true;
        this.achievements = parseAchievementData(answer);
        if (category) this.framework.writeString(LAST_CATEGORY, category);
        this.drawAchievements();
      },
      { suppress_load_fn: true, place: 'achievements' },
    );
    // Show the previous achievements again, unless the player has chosen another category meanwhile.
    if (!isShown && request === this.latestRequest) this.drawAchievements();
    return isShown || request !== this.latestRequest;
  }

  // --- taps

  updateSelectedTrophyToSwap({ currentTarget }: ViewEvent): void {
    const id = Number(currentTarget.dataset.ach_id);
    if (!id) return;
    this.choice = this.choice?.id === id ? undefined : { id };
    this.update();
  }

  equipAchievementAsTrophy(tap: ViewEvent): void {
    const { choice } = this;
    this.change(tap, (id) =>
      choice ? `swap_trophy_case_achievements/${choice.id}/${id}` : `equip_trophy_case_achievement/${id}`,
    );
  }

  unequipAchievementFromTrophyCase(tap: ViewEvent): void {
    this.change(tap, (id) => `unequip_trophy_case_achievement/${id}`);
  }

  spawnAchievementsModal(tap: ViewEvent): void {
    achievements().openAchievementsPage(tap, this.achievements?.current);
  }

  private change(tap: ViewEvent, pathFor: (id: number) => ChangePath): void {
    const id = Number(tap.currentTarget.dataset.ach_id);
    if (!id) {
      showRefusal(this.getText('trophy_case.invalid_ach_id_selected'));
      return;
    }
    this.transact(tap, pathFor(id), {
      expects: ({ txn, trophy_case }) => flagIn(txn) && trophy_case,
      draw: (trophy_case) => {
        this.choice = undefined;
        this.applyTrophyCase(trophy_case);
      },
      refresh: () =>
        this.refreshFrom('get_trophy_case_achievement_data', (slots) => this.applyTrophyCase(slots), 'trophy_case'),
    });
  }

  // --- drawing

  private applyTrophyCase(trophy_case: TrophyCase): void {
    this.trophy_case = slotsIn(trophy_case);
    if (this.choice && !isInCase(this.trophy_case, this.choice.id)) this.choice = undefined;
    this.update();
  }

  /** Redraws the trophy case and the buttons of the achievements. */
  private update(): void {
    const { trophy_case = [], choice } = this;
    const slots = trophy_case.map((slot) => ({
      ...slot,
      chosen: choice && isInCase([slot], choice.id),
      button: this.withText(swapButton(slot, choice)),
    }));
    this.drawPart('#trophy_previews_container', 'trophy_previews_container_template', { slots });
    this.updateAchievementsListButtons();
  }

  private updateAchievementsListButtons(): void {
    const { trophy_case = [], choice } = this;
    for (const row of this.$('#trophy_case_achievement_list .row')) {
      const { ach_id } = row.dataset;
      const { text, colour, disabled = false } = this.withText(equipButton(ach_id, trophy_case, choice));
      $(row)
        .find('.bb-trophy-case-equip')
        .text(text)
        .removeClass('ember grey')
        .addClass(colour)
        .toggleClass('disabled', disabled);
      const canLeave = !choice && isInCase(trophy_case, ach_id);
      $(row).find('.bb-trophy-case-unequip').toggleClass('frost', canLeave).toggleClass('disabled', !canLeave);
    }
  }

  private drawAchievements(): void {
    const { achievements: known } = this;
    const named = (name: string, tiles: AchievementTile[]) => ({ name, tiles: tiles.filter(isEarned) });
    const groups = [
      ...(known?.groups ?? []).map(({ name, tiles }) => named(name, tiles)),
      ...(known?.feats ?? []).map((tiles) => named(this.getText('feats.title'), tiles)),
    ].filter(({ tiles }) => tiles.length);
    const vars = { groups, lost: known ? '' : this.getText('panel.no_answer') };
    this.drawPart('#trophy_case_achievement_list', 'trophy_case_achievements_list_template', vars);
    this.updateAchievementsListButtons();
    if (known?.categories.length && this.$('#trophy_achievement_filter_dd_wrapper').is(':empty'))
      this.setupFilter(known);
  }

  private setupFilter({ categories }: Achievements): void {
    const filter = this.framework.getPersistentView('trophy_filter_view', 'FilterView', {
      view_name: 'edit_trophy_case_view',
      filter_div: 'trophy_achievement_filter_dd_wrapper',
      filter_item_list: categories,
      callback: (category) => this.loadUserAchievements(String(category)),
    });
    if (filter) filter.render();
  }

  private drawPart(part: string, template: TemplateId, vars?: object): void {
    this.$(part).html(this.markup(template, 'trophy_case', vars));
  }

  private withText(button: Button): Omit<Button, 'text'> & { text: string } {
    return { ...button, text: this.getText(`trophy_case.${button.text}`) };
  }
}

type ChangePath =
  | `equip_trophy_case_achievement/${number}`
  | `unequip_trophy_case_achievement/${number}`
  | `swap_trophy_case_achievements/${number}/${number}`;

/** Returns the places in order. An empty place can be null or have the id 0. */
const slotsIn = (trophy_case: TrophyCase): TrophySlot[] =>
  Object.values(trophy_case).map((slot) => (numberIn(slot?.ach_id) ? { ...slot } : {}));
