import $ from 'jquery';
import { player } from '../../application';
import { characters, profile } from '../../application/navigation/screens';
import { showToast } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Character } from './answers';
import { chooseCharacter } from './choosing';
import { typeVars } from './types';

/** Details of the selected character, below the portraits. */
@view<CharDetailView>({ events: { 'click .char-select-action': 'selectChar' } })
export class CharDetailView extends ZEPView {
  override render(character: Character): void {
    this.setElement($('#char_info'));
    this.$el.html(this.markup('char_detail_template', 'char', { ...character, ...typeVars(character.type) }));
  }

  async selectChar(tap: ViewEvent): Promise<void> {
    if (player().get('char_sel') === 1) {
      // A new player has no profile to return to, so the full-page selector handles the choice.
      characters().selectChar(tap);
      return;
    }
    const answer = await chooseCharacter(this, tap, String(tap.currentTarget.dataset.id));
    profile().closeModal();
    if (!answer) return;
    characters().closeSelector();
    showToast('success', this.getText('char.changed'));
    profile().loadProfile(answer);
  }
}
