import $ from 'jquery';
import { player } from '../../application';
import { characters, profile } from '../../application/navigation/screens';
import { showToast } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Character } from './answers';
import { choose } from './choosing';
import { describe } from './types';

/** One character, below the portraits of either chooser. */
@view<CharDetailView>({ events: { 'click .char-select-action': 'selectChar' } })
export class CharDetailView extends ZEPView {
  override render(character: Character): void {
    this.setElement($('#char_info'));
    this.$el.html(this.markup('char_detail_template', 'char', { ...character, ...describe(character.type) }));
  }

  async selectChar(tap: ViewEvent): Promise<void> {
    if (player().get('char_sel') === 1) {
      // There is no profile to go back to yet.
      characters().selectChar(tap);
      return;
    }
    const answer = await choose(this, tap, String(tap.currentTarget.dataset.id));
    profile().closeModal();
    if (!answer) return;
    characters().closeSelector();
    showToast('success', this.getText('char.changed'));
    profile().loadProfile(answer);
  }
}
