import $ from 'jquery';
import { enterContext, load, OrrinMobile, player } from '../../application';
import { faction, factionList } from '../../application/navigation/screens';
import { qPostForm, safeMarkup, showToast, submitForm } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { EditAnswer, Flags, SavedGuild } from './answers';
import { allFlags, choicesOf, errorsIn, isOn, LINES, ownFlags } from './fields';

const SWITCHES = ['recruit', 'privacy', 'auto_invite', 'war', 'civil_war'] as const;
type Switch = (typeof SWITCHES)[number];

/** Founds a guild, or changes the player's own. The server checks every field. */
@view<FactionCreateView>({
  events: {
    'click #traditional_button_wrapper, #modern_button_wrapper': 'chooseDivision',
    'click .faction-flag-button': 'clickFlag',
    'click .buy-flag': 'buyFlag',
    'change .switch': 'remember',
    'focus #faction_name, #faction_tag': 'beginAnew',
    'click #create_faction_button': 'submit',
    'click #create_faction_cancel_button': 'close',
  },
})
export class FactionCreateView extends ZEPView {
  private is_create = true;
  /** 1 for Raiders. */
  private division = 0;
  private flag = '';
  /** What the guild has, where the switch was never touched. */
  private auto_invite = 1;
  /** The switches that the player has touched, also when they are as before. */
  private readonly touched = new Set<string>();

  preRender(): void {
    load('get_create_faction/', ({ flags }) =>
      load('can_create_faction/', () => this.found(flags), {
        expects: 'txn',
        refused: (msg) => showToast('failure', msg || this.getText('panel.refused')),
      }),
    );
  }

  preRenderEdit(id: Numeric): void {
    load(`get_edit_faction/${id}`, (_flag, answer) => this.edit(answer), { expects: 'my_flag_num' });
  }

  /** Leaves the screen below as it is. */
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

  /** All else in the form stays. */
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

  remember({ currentTarget }: ViewEvent): void {
    this.touched.add(currentTarget.id);
  }

  /** A name or a tag that was refused makes way for another, once. */
  beginAnew({ currentTarget }: ViewEvent): void {
    if (!$(currentTarget).hasClass('wrong')) return;
    $(currentTarget).val('').removeClass('wrong');
  }

  // --- saving

  async submit(tap: ViewEvent): Promise<void> {
    const accept = (answer: SavedGuild) => flagIn(answer.success) || errorsIn(answer).length > 0;
    const answer = await submitForm(tap, () => this.save(), accept);
    if (answer && !flagIn(answer.success)) this.showErrors(answer);
  }

  /** The button stays grey until the guild is there, which takes the form away. */
  private async save(): Promise<SavedGuild> {
    const { el } = this;
    const answer = await qPostForm(this, 'create_faction/', this.read()).catch((reason) => this.findFounded(reason));
    if (!flagIn(answer?.success)) return answer;
    OrrinMobile.renewHandshake();
    // Whoever has given up waiting finds their guild in the list.
    if (!el.isConnected && OrrinMobile.isCurrentContext('faction_list_view')) factionList().showFactionList();
    if (el.isConnected) await faction().loadFaction(answer.f_id || player().get('faction_id') || '');
    // What has been saved isn't there to be sent again, even if the guild can't be shown.
    if (el.isConnected) this.close();
    showToast('success', this.getText('faction.success'));
    return answer;
  }

  /** Returns the guild if the server founded it before its answer got lost. Throws `reason` otherwise. */
  private async findFounded(reason: unknown): Promise<SavedGuild> {
    if (this.is_create) await askInBackground('refresh_user/', { repeats: true });
    if (!this.is_create || player().get('in_faction') !== true) throw reason;
    return { success: 1, f_id: player().get('faction_id') };
  }

  private read(): Record<string, unknown> {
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
    for (const [key, { line, field }] of Object.entries(LINES)) {
      const reason = errors.find(([wrong]) => wrong === key)?.[1];
      this.$(`#${line}`).html(safeMarkup(reason));
      if (field) this.$(`#${field}`).toggleClass('wrong', reason !== undefined);
    }
    this.$('#faction_options_wrapper').trigger('focus').scrollTop(0);
    const [[field, reason] = []] = errors;
    const label = field && LINES[field]?.label;
    showToast('failure', `${label ? this.getText(label) : ''}${reason}`);
  }

  // --- drawing

  private found(flags?: Flags): void {
    const own = ownFlags(flags);
    Object.assign(this, { is_create: true, division: 0, auto_invite: 1, flag: own[0]?.num ?? '' });
    this.draw({ auto_invite: 1 });
    this.$('#faction_flags').html(this.markup('faction_flags_template', 'faction', { flags: own }));
  }

  private edit(answer: EditAnswer): void {
    const { division, auto_invite, users, leader_list, show_leader } = answer;
    Object.assign(this, {
      is_create: false,
      division: Number(isOn(division)),
      auto_invite: isOn(auto_invite) ? 1 : numberIn(auto_invite),
    });
    const seats = [answer.officer_1, answer.officer_2, answer.officer_3];
    this.draw(answer, {
      seats: seats.map((officer, index) => ({ seat: index + 1, people: choicesOf(users, officer) })),
      heirs: flagIn(show_leader) && { people: listOf(leader_list) },
    });
    for (const [index, officer] of seats.entries()) this.$(`#officer_${index + 1}`).val(`${officer?.u_id ?? 0}`);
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

  /** One that was just bought may fly already. */
  private drawFlags(answer: EditAnswer): void {
    const own = `${answer.my_flag_num}`;
    const list = this.$('#faction_flags');
    if (list.attr('data-own') !== own) this.flag = own;
    const vars = { flags: allFlags(answer, this.flag) };
    list.attr('data-own', own).html(this.markup('faction_flags_template', 'faction', vars));
  }

  /** Those of wars are for guilds that are there, and only where there are wars. */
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
