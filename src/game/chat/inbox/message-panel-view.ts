import { idPath } from '../../application/navigation/router-requests';
import { BottomPanelView } from '../../shell/panels/bottom-panel-view';
import { showToast } from '../../views/notices';
import { type ViewEvent, view } from '../../views/zep-view';
import type { LetterKind } from './answers';
import { forget } from './public/echoes';

interface LetterInHand {
  /** The other player, and the letter's time. */
  fu_id: string;
  ts: string;
  msg_type: LetterKind;
  /** Only this device knows of it. */
  is_local: boolean;
  /** Takes it off the screen. */
  cb(): void;
}

/** What can be done with a letter, and about whoever wrote it. */
@view<MessagePanelView>({
  events: {
    'click #bb_delete_message': 'deleteMessage',
    'click #bb_delete_message_local': 'deleteMessageLocal',
    'click #bb_mute_player': 'mutePlayer',
  },
})
export class MessagePanelView extends BottomPanelView {
  private letter!: LetterInHand;

  override render(letter: LetterInHand): void {
    this.letter = letter;
    const { is_local, msg_type } = letter;
    const vars = { is_local, can_mute: msg_type === 'public' && !is_local };
    this.drawContent(this.markup('message_panel_template', 'message_view', vars));
  }

  /** Whatever the server says, the letter is gone. */
  async deleteMessage(tap: ViewEvent): Promise<void> {
    const { letter } = this;
    const { fu_id, ts, msg_type } = letter;
    const isPresent = this.trackPresence();
    if (!(await this.buy(tap, `delete_message/${idPath(fu_id, ts)}/${msg_type}`))) return;
    forget(fu_id);
    letter.cb();
    if (isPresent()) this.close();
  }

  deleteMessageLocal(): void {
    forget(this.letter.fu_id);
    this.letter.cb();
    this.close();
  }

  /** Their letters stay away from now on. The chat has a list of its own. */
  mutePlayer(tap: ViewEvent): void {
    this.transact(tap, `block_user_message/${idPath(this.letter.fu_id)}`, {
      // Unless it says no, an answer needn't say anything.
      expects: () => true,
      draw: () => {
        showToast('success', this.getText('chat.muted'));
        this.close();
      },
      refresh: 'nothing',
    });
  }
}
