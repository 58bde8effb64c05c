import { idPath } from '../../application/navigation/router-requests';
import { BottomPanelView } from '../../shell/panels/bottom-panel-view';
import { showToast } from '../../views/notices';
import { type ViewEvent, view } from '../../views/zep-view';
import type { LetterKind } from './answers';
import { deleteEcho } from './public/echoes';

interface ShownLetter {
  /** Id of the other player. */
  fu_id: string;
  /** Time of the letter. */
  ts: string;
  msg_type: LetterKind;
  /** The letter is stored on this device only. */
  is_local: boolean;
  /** Removes the letter from the screen. */
  cb(): void;
  /** Loads the letters on the screen again. */
  refresh(): void;
}

/** The panel with the actions for a letter and its author. */
@view<MessagePanelView>({
  events: {
    'click #bb_delete_message': 'deleteMessage',
    'click #bb_delete_message_local': 'deleteMessageLocal',
    'click #bb_mute_player': 'mutePlayer',
  },
})
export class MessagePanelView extends BottomPanelView {
  private letter!: ShownLetter;

  override render(letter: ShownLetter): void {
    this.letter = letter;
    const { is_local, msg_type } = letter;
    const vars = { is_local, can_mute: msg_type === 'public' && !is_local };
    this.drawContent(this.markup('message_panel_template', 'message_view', vars));
  }

  /** Deletes the letter. It leaves the screen after any answer. */
  async deleteMessage(tap: ViewEvent): Promise<void> {
    const { letter } = this;
    const { fu_id, ts, msg_type } = letter;
    const isPresent = this.trackPresence();
    const answer = await this.buy(tap, `delete_message/${idPath(fu_id, ts)}/${msg_type}`);
    if (answer === undefined) return;
    if (isPresent()) this.close();
    deleteEcho(fu_id);
    if (answer) letter.cb();
    else letter.refresh();
  }

  deleteMessageLocal(): void {
    deleteEcho(this.letter.fu_id);
    this.letter.cb();
    this.close();
  }

  /** Mutes the author's letters. Their chat messages are muted separately. */
  mutePlayer(tap: ViewEvent): void {
    this.transact(tap, `block_user_message/${idPath(this.letter.fu_id)}`, {
      // Some successful answers are empty.
      expects: () => true,
      draw: () => {
        showToast('success', this.getText('chat.muted'));
        this.close();
      },
      refresh: 'nothing',
    });
  }
}
