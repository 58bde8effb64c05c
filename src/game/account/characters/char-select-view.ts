import $ from 'jquery';
import { addLayer, OrrinMobile, player } from '../../application';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { CharacterChoices } from './answers';
import { ChooserView } from './chooser-view';
import { choose } from './choosing';
import { describe } from './types';

const STAGE = 'char_select';

/** Covers the whole page with those whom the player may be: the first thing that a newcomer does. */
@view<CharSelectView>({
  events: {
    'click .char-icon': 'showDetails',
    'click .char-portrait.char-select-action': 'selectChar',
    'click .char-close, .char-chosen': 'closeSelector',
  },
})
export class CharSelectView extends ChooserView {
  /** A selector that is there stays as it is. */
  override render(answer: CharacterChoices | { char_data?: CharacterChoices } | false): void {
    const choices = answer && 'char_data' in answer ? answer.char_data : (answer as CharacterChoices | false);
    const characters = choices ? this.take(choices) : [];
    if (!choices || !characters.length) return;
    if (!this.el.isConnected) {
      const types = ([1, 2, 3] as const).map((type) => describe(type));
      const vars = {
        ...choices,
        characters,
        types,
        animated: isAnimated(),
        background: this.getImage('char_select_bg'),
      };
      this.setElement($(this.markup('char_selector_template', 'char', vars)).prependTo('#mobile_wrapper'));
      this.followPlayer();
      // Who has to choose doesn't get past it.
      if (flagIn(choices.close)) addLayer(this, { close: this.closeSelector });
      else addLayer(this, { close: () => {}, stays: true });
    }
    if (choices.sel) this.renderDetails(choices.sel);
  }

  /** Celebrates the choice at once. If the server thinks otherwise, the player chooses again. */
  async selectChar(tap: ViewEvent): Promise<void> {
    const character = this.find(tap.currentTarget.dataset.id);
    if (!character) return;
    // The answer moves the tutorial on.
    const isFirst = player().isOnFTUEStep(STAGE);
    const vars = { ...character, ...describe(character.type), animated: isAnimated() };
    const overlay = $(this.markup('char_selection_response_template', 'char', vars)).prependTo(this.$el);
    OrrinMobile.playSoundEffect('button_regular');

    if (!(await choose(this, tap, character.id, { suppress_load_fn: true }))) {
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

  /** The choice may be made although its answer got lost: who has a character needs no selector. */
  private followPlayer(): void {
    const leave = () => {
      if (!this.$('#char_selector_response_container').length) this.closeSelector();
    };
    // By then the celebration of a choice that failed is gone.
    this.listenTo(player(), 'change:char_sel', () => setTimeout(leave));
  }
}

const isAnimated = (): boolean => !OrrinMobile.shouldDisableAnimations();
