import $ from 'jquery';
import { inlineCard } from '../../application/navigation/screens';
import { showToast } from '../../views/notices';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Group } from '../engine/protocol';
import type { ReceiverEvents } from '../engine/receivers';
import { type ChatHandlers, ChatPage } from '../frame/chat-page';
import { chatEngine, groups } from '../screens';
import { enterGroup, groupHandlers, sendGroupRequest } from './entering';

/** Reasons for which a group can't be created, by the server's code. For other codes the server sends a text. */
const REFUSALS = {
  [-1]: 'chat.group_exists',
  [-2]: 'chat.too_many_groups_founded',
  [-3]: 'chat.group_needs_name',
} as const;

/** The form for a new group, which also changes or deletes an existing one. */
@view<ChatGroupFormView>({
  events: { 'click .bb_save_group': 'save', 'click .bb_delete_group': 'askForDeletion', 'click .bb_cancel': 'goBack' },
})
export class ChatGroupFormView extends ChatPage {
  /** Id of the group, or undefined for a new one. */
  private group?: Group['_id'];
  /** Name of a new group that may exist although the connection broke. */
  private uncertainName = '';

  create(): void {
    this.draw(this.getText('chat.create_group'), {});
  }

  edit(...[group, _owner, isPrivate, name]: ReceiverEvents['group_edit']): void {
    this.draw(name, { group, name });
    this.$('[type="checkbox"]').prop('checked', Number(isPrivate) === 1);
  }

  override goBack(): void {
    if (this.group) enterGroup('group_switch', this.group);
    else groups().render();
  }

  save(tap: ViewEvent): void {
    tap.preventDefault();
    // The keyboard can submit the form even if the button is disabled.
    if ($(tap.currentTarget).hasClass('disabled')) return;
    const name = `${this.$('#chat_group_name').val()}`;
    const isPrivate = this.$('[type="checkbox"]').is(':checked') ? 1 : 0;
    this.disableSaving(
      this.group
        ? sendGroupRequest('group_settings_changed', this.group, name, isPrivate)
        : sendGroupRequest('group_create', name, isPrivate, null),
    );
  }

  askForDeletion(): void {
    inlineCard().render('chat_group_delete');
  }

  /** Deletes the group and says so. If the server refuses, its message replaces ours. */
  async deleteGroup(): Promise<void> {
    if (!this.group || !(await sendGroupRequest('group_delete', this.group))) return;
    groups().render();
    inlineCard().render('modal', this.getText('chat.group_deleted'));
  }

  protected override handlers(): ChatHandlers {
    const inherited = super.handlers();
    return {
      ...inherited,
      ...groupHandlers,
      group_create_response: (_one, _two, group, text, code) => {
        if (code >= 1) {
          showToast('success', this.getText('chat.group_created'));
          // The button stays disabled until the group opens.
          enterGroup('group_switch', group);
          return;
        }
        this.enableSaving();
        showToast('failure', code in REFUSALS ? this.getText(REFUSALS[code as keyof typeof REFUSALS]) : text);
      },
      group_edit_response: (text, name, result) => {
        this.enableSaving();
        const isRefused = flagIn(result?.error);
        if (!isRefused && name) this.setTitle(name);
        showToast(isRefused ? 'failure' : 'success', text);
      },
      server_response: (...response) => {
        this.enableSaving();
        inherited.server_response?.(...response);
      },
      group_list_dd: (groups) => {
        if (!this.uncertainName) return;
        const created = listOf(groups).find(({ name }) => name === this.uncertainName);
        this.uncertainName = '';
        this.enableSaving();
        if (created) enterGroup('group_switch', created._id);
        else this.askToSaveAgain();
      },
      connection_lost: () => {
        if (!this.$('.bb_save_group').hasClass('disabled')) return;
        const name = `${this.$('#chat_group_name').val()}`.trim();
        if (this.group || !name) this.askToSaveAgain();
        else this.findCreated(name);
      },
    };
  }

  /** Loads the player's groups to see whether the new one exists. The button stays disabled until then. */
  private async findCreated(name: string): Promise<void> {
    this.uncertainName = name;
    if (!(await chatEngine().emit('get_groups_list', ['dropdown']))) this.askToSaveAgain();
  }

  private askToSaveAgain(): void {
    this.enableSaving();
    showToast('failure', this.getText('chat.save_again'));
  }

  private draw(title: string, vars: { group?: Group['_id']; name?: string }): void {
    this.group = vars.group;
    this.uncertainName = '';
    this.open({ title, content_html: this.markup('chat_group_form_template', 'chat', vars) });
  }

  /** Disables the button until the server answers. */
  private async disableSaving(isSent: Promise<boolean>): Promise<void> {
    this.$('.bb_save_group').addClass('disabled');
    if (!(await isSent)) this.enableSaving();
  }

  private enableSaving(): void {
    this.$('.bb_save_group').removeClass('disabled');
  }
}
