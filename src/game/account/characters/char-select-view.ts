import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { type ViewEvent, view } from '../../plugins/zep-view';
import type { CharacterChoices } from './answers';
import { ChooserView } from './chooser-view';
import { choose } from './choosing';
import { describe } from './types';

const STAGE = 'char_select';

/** Covers the whole page with those whom the player may be: the first thing that a newcomer does. */
@view<CharSelectView>({
  events: {
    'click .char-icon': 'showDetails',
    'click .portrait.char-select-action': 'selectChar',
    'click .char-close, .char-chosen': 'closeSelector',
  },
})
export class CharSelectView extends ChooserView {
  /** A selector that is there stays as it is. */
  override render(answer: CharacterChoices | { char_data?: CharacterChoices } | false): void {
    const choices = answer && 'char_data' in answer ? answer.char_data : (answer as CharacterChoices | false);
    if (!choices) return;
    const characters = this.take(choices);
    if (!this.el.isConnected) {
      const types = ([1, 2, 3] as const).map((type) => describe(type));
      const vars = { ...choices, ...this.look(), characters, types };
      this.setElement($(this.markup('char_selector_template', 'char', vars)).prependTo('#mobile_wrapper'));
    }
    if (choices.sel) this.renderDetails(choices.sel);
  }

  /** Celebrates the choice at once. If the server thinks otherwise, the player chooses again. */
  async selectChar(tap: ViewEvent): Promise<void> {
    const character = this.find(tap.currentTarget.dataset.id);
    if (!character) return;
    const user = this.framework.fetchObject('user') || undefined;
    // The answer moves the tutorial on.
    const isFirst = user?.isOnFTUEStep(STAGE);
    const vars = { ...character, ...describe(character.type), ...this.look() };
    const overlay = $(this.markup('char_selection_response_template', 'char', vars)).prependTo(this.$el);
    OrrinMobile.playSoundEffect('button_regular');

    if (!(await choose(this, tap, character.id, { suppress_load_fn: true }))) {
      overlay.remove();
      return;
    }
    OrrinMobile.playSoundEffect('achievement');
    overlay.addClass('char-chosen');
    if (isFirst) $('.user-skill-action img').attr('src', user?.get('src') ?? '');
    else OrrinMobile.displayRoutedView();
  }

  closeSelector(): void {
    this.$el.remove();
  }

  private look() {
    return { background: this.getImage('char_select_bg'), animated: !OrrinMobile.shouldDisableAnimations() };
  }
}
