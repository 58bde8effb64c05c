import { flagIn } from '../../views/server-values';
import { view } from '../../views/zep-view';
import type { Group, GroupHistory } from '../engine/protocol';
import type { Hearing } from '../frame/chat-page';
import { type Posted, TalkPage } from '../frame/talk-page';
import { chatEngine, groupForm, groupSettings, groups } from '../screens';
import { hearsOfGroups, tellGroup } from './entering';

/** What the members of a group say, and for who runs it the ways to its settings. */
@view<ChatGroupView>({ events: { 'click .bb_group_settings': 'getSettings', 'click .bb_group_edit': 'getEdit' } })
export class ChatGroupView extends TalkPage {
  protected readonly outbox = chatEngine().outboxes.groups;
  private group?: Group['_id'];
  /** Not while a broken line is opened anew: the group may be gone by then. */
  private isIn = false;

  /** The history comes again with each new line. */
  override render(...[messages, extra, name, group, active, owner, officer]: GroupHistory): void {
    if (!this.el.isConnected || group !== this.group) {
      this.open({ title: name, content_html: this.markup('chat_group_template', 'chat') });
      this.empty();
      this.composer.draw(this.$('#chatFooter'), `group ${group}`, { placeholder: this.getText('chat.placeholder') });
    }
    this.group = group;
    this.isIn = true;
    this.setTitle(name);
    const [is_owner, is_officer] = [flagIn(owner), flagIn(officer)];
    const vars = { active, runs: is_owner || is_officer, is_owner };
    this.$('#chat_group_bar').html(this.markup('chat_group_bar_template', 'chat', vars));
    this.showHistory(messages, extra);
  }

  protected override hearing(): Hearing {
    const hearing = super.hearing();
    return {
      ...hearing,
      ...hearsOfGroups,
      groups_history: (...history) => this.render(...history),
      // Of the room before, or told once more with the group's name.
      history: undefined,
      group_settings: (...settings) => groupSettings().render(...settings),
      group_edit: (...group) => groupForm().edit(...group),
      line_lost: (isMeant) => {
        this.isIn = false;
        hearing.line_lost?.(isMeant);
      },
      server_response: (...response) => {
        if (!this.isIn) groups().render();
        hearing.server_response?.(...response);
      },
    };
  }

  /** What the server doesn't let into the group would land in another room. */
  protected override async post(text: string, board: string): Promise<Posted> {
    return this.isIn ? super.post(text, board) : { txn: false, msg: this.getText('chat.not_sent') };
  }

  override goBack(): void {
    groups().render();
  }

  getSettings(): void {
    if (this.group) tellGroup('get_group_settings', this.group, true);
  }

  getEdit(): void {
    if (this.group) tellGroup('get_group_edit', this.group);
  }
}
