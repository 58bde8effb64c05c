import { OrrinMobile } from '../../application';
import { faction, factionList } from '../../application/navigation/screens';
import { BottomPanelView, showToast } from '../../shell';
import { hasMoreThanMessage } from '../../views/refusals';
import { type ViewEvent, view } from '../../views/zep-view';
import { removeGuildFromRecord } from '../guild';
import { showMessage, showMessageOnArrival } from '../messages';
import { settings } from '../screens';

declare module '../../../framework/names' {
  interface ViewKeys {
    faction_confirm_panel_view: 'FactionConfirmationPanelView';
  }
}

/** Returns the server's message. `response` is a text here, but may be a record in a refusal. */
const textIn = (response: unknown): string => (typeof response === 'string' ? response : '');

/** Asks for confirmation before the player leaves their guild. */
@view<FactionConfirmationPanelView>({ events: { 'click .bb_faction_leave': 'leaveFaction' } })
export class FactionConfirmationPanelView extends BottomPanelView {
  override render(): void {
    this.drawContent(this.markup('faction_panel_template', 'faction'));
  }

  async leaveFaction(tap: ViewEvent): Promise<void> {
    const isPresent = this.trackPresence();
    const message = await this.transact(tap, 'leave_faction/', {
      expects: (answer) => textIn(answer.response) || (hasMoreThanMessage(answer) && this.getText('faction.left')),
      refused: (msg, { response }) => showMessage(textIn(response) || msg || this.getText('panel.refused')),
      refresh: () => settings().checkMembership(),
    });
    OrrinMobile.refreshHandshake();
    if (isPresent()) this.close();
    if (!message) return;
    removeGuildFromRecord();
    faction().forget();
    // The player may have moved to another screen while the request was running: don't pull them back.
    if (!OrrinMobile.isCurrentContext('faction_settings')) {
      showToast('success', message);
      return;
    }
    await factionList().showFactionList();
    showMessageOnArrival(message);
  }
}
