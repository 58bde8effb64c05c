import $ from 'jquery';
import { enterContext, load, OrrinMobile, player } from '../../application';
import { faction, factionList } from '../../application/navigation/screens';
import { findSent, qPostForm, safeMarkup, showToast, submitForm } from '../../shell';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { EditAnswer, Flags, SavedGuild } from './answers';
import { allFlags, ERROR_PLACES, errorsIn, isOn, officerChoices, ownFlags } from './fields';

const SWITCHES = ['recruit', 'privacy', 'auto_invite', 'war', 'civil_war'] as const;
type Switch = (typeof SWITCHES)[number];

/** The form that creates a guild or edits the player's own. The server validates every field. */
@view<FactionCreateView>({
  events: {
    'click #traditional_button_wrapper, #modern_button_wrapper': 'chooseDivision',
    'click .faction-flag-button': 'clickFlag',
    'click .buy-flag': 'buyFlag',
    'change .switch': 'markTouched',
    'focus #faction_name, #faction_tag': 'clearRefusedInput',
    'click #create_faction_button': 'submit',
    'click #create_faction_cancel_button': 'close',
  },
})
export class FactionCreateView extends ZEPView {
  private is_create = true;
  /** 1 for Raiders, 0 for Settlers. */
  private division = 0;
  private flag = '';
  /** The guild's stored value, which is sent unless the player taps the switch. */
  private auto_invite = 1;
  /** Ids of the switches that the player has tapped, even if they are back in their old position. */
  private readonly touched = new Set<string>();

  preRender(): void {
    load('get_create_faction/', ({ flags }) =>
      load('can_create_faction/', () => this.drawCreateForm(flags), {
        expects: 'txn',
        refused: (msg) => showToast('failure', msg || this.getText('panel.refused')),
      }),
    );
  }

  preRenderEdit(id: Numeric): void {
    load(`get_edit_faction/${id}`, (_flag, answer) => this.drawEditForm(answer), { expects: 'my_flag_num' });
  }

  close(): void {
    this.$el.remove();
    OrrinMobile.revertContext('faction_create_view');
  }

  // --- what the player chooses

  chooseDivision({ currentTarget }: ViewEvent): void {
    this.division = Number(currentTarget.dataset.division);
    this.$('.tabs > *').removeClass('chosen');
    $(currentTarget).addClass('chosen');
  }

  clickFlag({ currentTarget }: ViewEvent): void {
    this.flag = currentTarget.dataset.id ?? '';
    this.$('.faction-flag-button').removeClass('create-faction-active-flag');
    $(currentTarget).addClass('create-faction-active-flag');
  }

  /** Buys a flag and redraws only the flags, so that the rest of the form keeps its input. */
  buyFlag(tap: ViewEvent): void {
    const { id: flag_id } = tap.currentTarget.dataset;
    this.transact(tap, 'buy_flag/', {
      data: { flag_id },
      expects: 'my_flag_num',
      draw: (_own, answer) => {
        this.drawFlags(answer);
        this.$('#icon_err').html(safeMarkup(answer.error_response?.icon_id));
      },
      refused: (msg, { error_response }) =>
        void this.$('#icon_err').html(safeMarkup(error_response?.icon_id || msg || this.getText('panel.refused'))),
      refresh: () =>
        this.refreshFrom(
          `get_edit_faction/${player().get('faction_id')}`,
          (_own, answer) => this.drawFlags(answer),
          'my_flag_num',
        ),
    });
  }

  markTouched({ currentTarget }: ViewEvent): void {
    this.touched.add(currentTarget.id);
  }

  /** Clears a refused name or tag when the player taps the field to enter another one. */
  clearRefusedInput({ currentTarget }: ViewEvent): void {
    if (!$(currentTarget).hasClass('wrong')) return;
    $(currentTarget).val('').removeClass('wrong');
  }

  // --- saving

  async submit(tap: ViewEvent): Promise<void> {
    const accept = (answer: SavedGuild) => flagIn(answer.success) || errorsIn(answer).length > 0;
    const answer = await submitForm(tap, () => this.save(), accept);
    if (answer && !flagIn(answer.success)) this.showErrors(answer);
  }

  /** Saves the guild and opens it. The button stays disabled until the guild has replaced the form. */
  private async save(): Promise<SavedGuild> {
    const { el } = this;
    const answer = await qPostForm(this, 'create_faction/', this.formData()).catch((reason) =>
      this.findCreatedGuild(reason),
    );
    if (!flagIn(answer?.success)) return answer;
    OrrinMobile.refreshHandshake();
    // The player has closed the form in the meantime and is looking at the list: add the new guild to it.
    if (!el.isConnected && OrrinMobile.isCurrentContext('faction_list_view')) factionList().showFactionList();
    if (el.isConnected) await faction().loadFaction(answer.f_id || player().get('faction_id') || '');
    // The guild couldn't be shown. Close the form anyway, so that the player doesn't save it twice.
    if (el.isConnected) this.close();
    showToast('success', this.getText('faction.success'));
    return answer;
  }

  /** Returns the guild if the server founded it before its answer got lost. Throws `reason` otherwise. */
  private async findCreatedGuild(reason: unknown): Promise<SavedGuild> {
    if (!this.is_create) throw reason;
    await findSent('refresh_user/', () => player().get('in_faction') === true, reason);
    return { success: 1, f_id: player().get('faction_id') };
  }

  private formData(): Record<string, unknown> {
    const { is_create, touched } = this;
    const value = (field: string) => this.$(`#${field}`).val() ?? '';
    const isChecked = (name: string) => Number(this.$(`#${name}_switch`).prop('checked'));
    const changed = (name: 'privacy' | 'war' | 'civil_war') => {
      if (!touched.has(`${name}_switch`)) return {};
      return { [name]: isChecked(name), ...(!is_create && { [`${name}_confirm`]: 'yes' }) };
    };
    return {
      name: value('faction_name'),
      tag: value('faction_tag'),
      division: this.division,
      icon_id: this.flag,
      ext_message: value('public_message'),
      int_message: value('internal_message'),
      auto_invite: touched.has('auto_invite_switch') ? 2 - isChecked('auto_invite') : this.auto_invite,
      ...((is_create || touched.has('recruit_switch')) && { recruiting: isChecked('recruit') }),
      ...changed('privacy'),
      ...changed('war'),
      ...changed('civil_war'),
      ...(!is_create && {
        officer_1_id: value('officer_1'),
        officer_2_id: value('officer_2'),
        officer_3_id: value('officer_3'),
        leader_id: value('leader_id'),
        leader_id_confirm: 'yes',
      }),
    };
  }

  private showErrors(answer: SavedGuild): void {
    const errors = errorsIn(answer);
    for (const [key, { errorId, field }] of Object.entries(ERROR_PLACES)) {
      const reason = errors.find(([wrong]) => wrong === key)?.[1];
      this.$(`#${errorId}`).html(safeMarkup(reason));
      if (field) this.$(`#${field}`).toggleClass('wrong', reason !== undefined);
    }
    this.$('#faction_options_wrapper').trigger('focus').scrollTop(0);
    const [[field, reason] = []] = errors;
    const label = field && ERROR_PLACES[field]?.label;
    showToast('failure', `${label ? this.getText(label) : ''}${reason}`);
  }

  // --- drawing

  private drawCreateForm(flags?: Flags): void {
    const own = ownFlags(flags);
    Object.assign(this, { is_create: true, division: 0, auto_invite: 1, flag: own[0]?.num ?? '' });
    this.draw({ auto_invite: 1 });
    this.$('#faction_flags').html(this.markup('faction_flags_template', 'faction', { flags: own }));
  }

  private drawEditForm(answer: EditAnswer): void {
    const { division, auto_invite, users, leader_list, show_leader } = answer;
    Object.assign(this, {
      is_create: false,
      division: Number(isOn(division)),
      auto_invite: isOn(auto_invite) ? 1 : numberIn(auto_invite),
    });
    const officers = [answer.officer_1, answer.officer_2, answer.officer_3];
    this.draw(answer, {
      officers: officers.map((officer, index) => ({ number: index + 1, people: officerChoices(users, officer) })),
      successors: flagIn(show_leader) && { people: listOf(leader_list) },
    });
    for (const [index, officer] of officers.entries()) this.$(`#officer_${index + 1}`).val(`${officer?.u_id ?? 0}`);
    this.drawFlags(answer);
  }

  private draw(stored: EditAnswer, people: object = {}): void {
    this.$el.remove();
    this.touched.clear();
    const { is_create, division } = this;
    const names = this.switches(stored);
    const switches = names.map((name) => ({
      name,
      title: this.getText(`faction.${name}_title`),
      desc: this.getText(`faction.${name}_desc`),
    }));
    const vars = { ...stored, ...people, switches, is_create, is_modern: division === 1 };
    this.setElement($(this.markup('create_faction_template', 'faction', vars)).prependTo('#game_container'));
    for (const name of names) this.$(`#${name}_switch`).prop('checked', isOn(stored[name]));
    enterContext(this, 'fullscreen', 'faction_create_view', { revertable: false, prevent_redirect: true });
  }

  /** Draws the flags. Buying one may have changed the guild's flag, which is then selected. */
  private drawFlags(answer: EditAnswer): void {
    const own = `${answer.my_flag_num}`;
    const list = this.$('#faction_flags');
    if (list.attr('data-own') !== own) this.flag = own;
    const vars = { flags: allFlags(answer, this.flag) };
    list.attr('data-own', own).html(this.markup('faction_flags_template', 'faction', vars));
  }

  /** Returns the switches to show. Those for wars need an existing guild, and wars that are enabled in the game. */
  private switches({ civil_war_feature_enabled }: EditAnswer): Switch[] {
    const { framework, is_create } = this;
    const hasWars = framework.config('faction_wars.compete_war_toggle');
    const hasSkirmishes = framework.config('faction_civil_war_toggle') && flagIn(civil_war_feature_enabled);
    return SWITCHES.filter((name) => {
      if (name === 'war') return !is_create && hasWars;
      return name !== 'civil_war' || (!is_create && hasSkirmishes);
    });
  }
}
