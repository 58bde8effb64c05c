import $ from 'jquery';
import type { Answers } from '../../../framework/names';
import { view } from '../../views/zep-view';
import { ChooserView } from './chooser-view';

/** The character selector in the player's profile. */
@view<LegacyCharSelectView>({ events: { 'click .char-icon': 'showDetails' } })
export class LegacyCharSelectView extends ChooserView {
  override render({ char_data }: Answers['load_char_select/']): void {
    if (!char_data) return;
    const characters = this.portraitVars(char_data);
    this.setElement($('#profile_modal_contents'));
    this.$el.html(this.markup('char_selector_legacy_template', 'char', { characters }));
    if (char_data.sel) this.renderDetails(char_data.sel);
  }
}
