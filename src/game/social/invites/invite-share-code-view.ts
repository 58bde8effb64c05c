import $ from 'jquery';
import { platform } from '../../../platform';
import { player } from '../../application';
import { ABOVE_CARDS, postToChat, showToast } from '../../shell';
import { numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

/** Shows the player's own invite code, to be copied or shared in the chat. */
@view<InviteShareCodeView>({
  events: {
    'click #bb_invite_code, #bb_clan_copy_button': 'copyCode',
    'click #bb_share_in_job_chat': 'shareInJobChat',
    'click #bb_share_in_guild_chat': 'shareInFactionChat',
  },
})
export class InviteShareCodeView extends ZEPView {
  readonly injectable = true;

  override render(): this {
    const { invite_code, faction_id } = player().attributes;
    const vars = {
      invite_code,
      can_copy: this.framework.currentTarget() !== 'web',
      in_faction: numberIn(faction_id) > 0,
    };
    this.setElement($(this.markup('share_code_modal_template', 'invite', vars)));
    return this;
  }

  async copyCode({ currentTarget }: ViewEvent): Promise<void> {
    const { code = '' } = currentTarget.dataset;
    try {
      if (!platform.clipboard) throw new Error('there is no clipboard');
      await platform.clipboard.copy(code);
      showToast('success', this.getText('invite.code_copied'), ABOVE_CARDS);
    } catch {
      showToast('failure', this.getText('invite.cant_copy'), ABOVE_CARDS);
    }
  }

  shareInJobChat(tap: ViewEvent): void {
    this.share(tap, 'job');
  }

  shareInFactionChat(tap: ViewEvent): void {
    this.share(tap, 'faction');
  }

  /** Posts the player's invite link, not the code, to a chat room. */
  private async share(tap: ViewEvent, room: 'job' | 'faction'): Promise<void> {
    const isPosted = await this.buy(tap, () => postToChat(player().get('invite_url'), room));
    if (isPosted) showToast('success', this.getText('invite.code_shared'), ABOVE_CARDS);
    else if (isPosted === false) showToast('failure', this.getText('invite.code_not_shared'), ABOVE_CARDS);
  }
}
