import $ from 'jquery';
import { inlineCard } from '../../application/navigation/screens';
import { showToast } from '../../views/notices';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Group } from '../engine/protocol';
import type { ReceiverEvents } from '../engine/receivers';
import { ChatPage, type Hearing } from '../frame/chat-page';
import { chatEngine, groups } from '../screens';
import { enterGroup, hearsOfGroups, tellGroup } from './entering';

/** Why there is no new group, by the server's code. It has words for all others. */
const REFUSALS = {
  [-1]: 'chat.group_exists',
  [-2]: 'chat.too_many_groups_founded',
  [-3]: 'chat.group_needs_name',
} as const;

/** Where a group is founded, and later named and opened anew. */
@view<ChatGroupFormView>({
  events: { 'click .bb_save_group': 'save', 'click .bb_delete_group': 'askForDeletion', 'click .bb_cancel': 'goBack' },
})
export class ChatGroupFormView extends ChatPage {
  /** Nothing while there is none yet. */
  private group?: Group['_id'];
  /** Name of a new group that may have been founded although the connection broke. */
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
    // The keyboard taps grey buttons, too.
    if ($(tap.currentTarget).hasClass('disabled')) return;
    const name = `${this.$('#chat_group_name').val()}`;
    const isPrivate = this.$('[type="checkbox"]').is(':checked') ? 1 : 0;
    this.wait(
      this.group
        ? tellGroup('group_settings_changed', this.group, name, isPrivate)
        : tellGroup('group_create', name, isPrivate, null),
    );
  }

  askForDeletion(): void {
    inlineCard().render('chat_group_delete');
  }

  /** If it is refused, the server's sentence takes the place of ours. */
  async deleteGroup(): Promise<void> {
    if (!this.group || !(await tellGroup('group_delete', this.group))) return;
    groups().render();
    inlineCard().render('modal', this.getText('chat.group_deleted'));
  }

  protected override hearing(): Hearing {
    const hearing = super.hearing();
    return {
      ...hearing,
      ...hearsOfGroups,
      group_create_response: (_one, _two, group, text, code) => {
        if (code >= 1) {
          showToast('success', this.getText('chat.group_created'));
          // The button stays grey until the group opens.
          enterGroup('group_switch', group);
          return;
        }
        this.free();
        showToast('failure', code in REFUSALS ? this.getText(REFUSALS[code as keyof typeof REFUSALS]) : text);
      },
      group_edit_response: (text, name, result) => {
        this.free();
        const isRefused = flagIn(result?.error);
        if (!isRefused && name) this.setTitle(name);
        showToast(isRefused ? 'failure' : 'success', text);
      },
      server_response: (...response) => {
        this.free();
        hearing.server_response?.(...response);
      },
      group_list_dd: (groups) => {
        if (!this.uncertainName) return;
        const founded = listOf(groups).find(({ name }) => name === this.uncertainName);
        this.uncertainName = '';
        this.free();
        if (founded) enterGroup('group_switch', founded._id);
        else this.askToSaveAgain();
      },
      line_lost: () => {
        if (!this.$('.bb_save_group').hasClass('disabled')) return;
        const name = `${this.$('#chat_group_name').val()}`.trim();
        if (this.group || !name) this.askToSaveAgain();
        else this.findFounded(name);
      },
    };
  }

  /** Asks for the player's groups, which tell whether the new one was founded. The button stays grey until then. */
  private async findFounded(name: string): Promise<void> {
    this.uncertainName = name;
    if (!(await chatEngine().emit('get_groups_list', ['dropdown']))) this.askToSaveAgain();
  }

  private askToSaveAgain(): void {
    this.free();
    showToast('failure', this.getText('chat.save_again'));
  }

  private draw(title: string, vars: { group?: Group['_id']; name?: string }): void {
    this.group = vars.group;
    this.uncertainName = '';
    this.open({ title, content_html: this.markup('chat_group_form_template', 'chat', vars) });
  }

  /** The button is grey until the server has said something. */
  private async wait(left: Promise<boolean>): Promise<void> {
    this.$('.bb_save_group').addClass('disabled');
    if (!(await left)) this.free();
  }

  private free(): void {
    this.$('.bb_save_group').removeClass('disabled');
  }
}
