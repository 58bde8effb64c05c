import $ from 'jquery';
import type { TemplateId } from '../../../framework/names';
import { enterContext, load } from '../../application';
import { achievements, header } from '../../application/navigation/screens';
import { showRefusal } from '../../shell';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { AchievementTile, TrophyAnswer, TrophySlot } from '../answers';
import { type Achievements, isEarned, parseAchievementData } from '../model';
import { type Button, type Choice, equipButton, isIn, swapButton } from './buttons';

type TrophyCase = NonNullable<TrophyAnswer['trophy_case']>;

const LAST_CATEGORY = 'last_ach_filter_key';

/** Which of their achievements the player shows everybody. */
@view<EditTrophyCaseView>({
  events: {
    'click .bb-trophy-case-swap-selected': 'updateSelectedTrophyToSwap',
    'click .bb-trophy-case-equip': 'equipAchievementAsTrophy',
    'click .bb-trophy-case-unequip': 'unequipAchievementFromTrophyCase',
    'click .bb-achievement-link': 'spawnAchievementsModal',
  },
})
export class EditTrophyCaseView extends ZEPView {
  /** The places in order. */
  private trophy_case?: TrophySlot[];
  /** The trophy that makes way for the next. */
  private choice?: Choice;
  private achievements?: Achievements;
  private question?: object;

  /** Who has the case already brings it along. */
  postInit({ trophy_case }: { trophy_case?: TrophyCase | null } = {}): void {
    if (trophy_case) this.trophy_case = slotsIn(trophy_case);
  }

  /** `selection` is the trophy that was tapped. */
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

  /** Of a category, or of the one that was looked at last. Says whether they have come. */
  async loadUserAchievements(category = this.framework.getString(LAST_CATEGORY) || ''): Promise<boolean> {
    const question = {};
    this.question = question;
    this.fill('#trophy_case_achievement_list', 'trophy_case_achievements_list_loading_template');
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
    // The former ones come back, unless others are on their way.
    if (!isShown && question === this.question) this.drawAchievements();
    return isShown || question !== this.question;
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
        this.take(trophy_case);
      },
      refresh: () => this.refreshFrom('get_trophy_case_achievement_data', (slots) => this.take(slots), 'trophy_case'),
    });
  }

  // --- drawing

  private take(trophy_case: TrophyCase): void {
    this.trophy_case = slotsIn(trophy_case);
    if (this.choice && !isIn(this.trophy_case, this.choice.id)) this.choice = undefined;
    this.update();
  }

  /** The places, and what can be done with each achievement. */
  private update(): void {
    const { trophy_case = [], choice } = this;
    const slots = trophy_case.map((slot) => ({
      ...slot,
      chosen: choice && isIn([slot], choice.id),
      button: this.inWords(swapButton(slot, choice)),
    }));
    this.fill('#trophy_previews_container', 'trophy_previews_container_template', { slots });
    this.updateAchievementsListButtons();
  }

  private updateAchievementsListButtons(): void {
    const { trophy_case = [], choice } = this;
    for (const row of this.$('#trophy_case_achievement_list .row')) {
      const { ach_id } = row.dataset;
      const { text, colour, disabled = false } = this.inWords(equipButton(ach_id, trophy_case, choice));
      $(row)
        .find('.bb-trophy-case-equip')
        .text(text)
        .removeClass('ember grey')
        .addClass(colour)
        .toggleClass('disabled', disabled);
      const canLeave = !choice && isIn(trophy_case, ach_id);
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
    this.fill('#trophy_case_achievement_list', 'trophy_case_achievements_list_template', vars);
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

  private fill(part: string, template: TemplateId, vars?: object): void {
    this.$(part).html(this.markup(template, 'trophy_case', vars));
  }

  private inWords(button: Button): Omit<Button, 'text'> & { text: string } {
    return { ...button, text: this.getText(`trophy_case.${button.text}`) };
  }
}

type ChangePath =
  | `equip_trophy_case_achievement/${number}`
  | `unequip_trophy_case_achievement/${number}`
  | `swap_trophy_case_achievements/${number}/${number}`;

/** Null is an empty place, as a rule, and so is 0. */
const slotsIn = (trophy_case: TrophyCase): TrophySlot[] =>
  Object.values(trophy_case).map((slot) => (numberIn(slot?.ach_id) ? { ...slot } : {}));
