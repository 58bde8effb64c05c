import $ from 'jquery';
import { addLayer, OrrinMobile, player } from '../../application';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { CharacterChoices } from './answers';
import { ChooserView } from './chooser-view';
import { chooseCharacter } from './choosing';
import { typeVars } from './types';

const FTUE_STEP = 'char_select';

/** The character selector, which covers the whole page. It is the first screen of a new player. */
@view<CharSelectView>({
  events: {
    'click .char-icon': 'showDetails',
    'click .char-portrait.char-select-action': 'selectChar',
    'click .char-close, .char-chosen': 'closeSelector',
  },
})
export class CharSelectView extends ChooserView {
  /** Draws the selector, unless it is already open. */
  override render(answer: CharacterChoices | { char_data?: CharacterChoices } | false): void {
    const choices = answer && 'char_data' in answer ? answer.char_data : (answer as CharacterChoices | false);
    const characters = choices ? this.portraitVars(choices) : [];
    if (!choices || !characters.length) return;
    if (!this.el.isConnected) {
      const types = ([1, 2, 3] as const).map((type) => typeVars(type));
      const vars = {
        ...choices,
        characters,
        types,
        animated: isAnimated(),
        background: this.getImage('char_select_bg'),
      };
      this.setElement($(this.markup('char_selector_template', 'char', vars)).prependTo('#mobile_wrapper'));
      this.closeOnceChosen();
      // If the choice is required, the back button can't close the selector.
      if (flagIn(choices.close)) addLayer(this, { close: this.closeSelector });
      else addLayer(this, { close: () => {}, stays: true });
    }
    if (choices.sel) this.renderDetails(choices.sel);
  }

  /** Celebrates the choice before the server has answered. After a refusal, the player chooses again. */
  async selectChar(tap: ViewEvent): Promise<void> {
    const character = this.findCharacter(tap.currentTarget.dataset.id);
    if (!character) return;
    // Read this now: the answer changes the tutorial's step.
    const isFirst = player().isOnFTUEStep(FTUE_STEP);
    const vars = { ...character, ...typeVars(character.type), animated: isAnimated() };
    const overlay = $(this.markup('char_selection_response_template', 'char', vars)).prependTo(this.$el);
    OrrinMobile.playSoundEffect('button_regular');

    if (!(await chooseCharacter(this, tap, character.id, { suppress_load_fn: true }))) {
      overlay.remove();
      return;
    }
    OrrinMobile.playSoundEffect('achievement');
    overlay.addClass('char-chosen');
    if (!isFirst) OrrinMobile.displayRoutedView();
  }

  closeSelector(): void {
    this.$el.remove();
    this.stopListening();
  }

  /** Closes the selector when the player's record has a character. The server may have saved a choice whose answer got lost. */
  private closeOnceChosen(): void {
    const leave = () => {
      if (!this.$('#char_selector_response_container').length) this.closeSelector();
    };
    // Wait until `selectChar` has removed the celebration of a failed choice.
    this.listenTo(player(), 'change:char_sel', () => setTimeout(leave));
  }
}

const isAnimated = (): boolean => !OrrinMobile.shouldDisableAnimations();
