import { ZEPImageManager } from '../../plugins';
import { isSameId, listOf } from '../../views/server-values';
import { type ViewEvent, ZEPView } from '../../views/zep-view';
import type { Character, CharacterChoices } from './answers';
import { typeVars } from './types';

/** Base of the two character selectors: portraits, and the details of the selected one below them. */
export class ChooserView extends ZEPView {
  private characters: Character[] = [];

  showDetails({ currentTarget }: ViewEvent): void {
    this.renderDetails(currentTarget.dataset.id);
  }

  /** Remembers the characters and returns the template variables of their portraits. */
  protected portraitVars({ char_items }: CharacterChoices): object[] {
    this.characters = listOf(char_items);
    return this.characters.map((character) => ({
      ...character,
      ...typeVars(character.type),
      src: ZEPImageManager.getImagePathFromUrl(character.src ?? ''),
    }));
  }

  protected findCharacter(id: unknown): Character | undefined {
    return this.characters.find((character) => isSameId(character.id, id));
  }

  protected renderDetails(id: unknown): void {
    const character = this.findCharacter(id);
    const details = this.framework.getPersistentView('char_detail_view', 'CharDetailView');
    if (!character || !details) return;
    for (const portrait of this.$('.char-portrait')) {
      portrait.classList.toggle('char-selected', portrait.dataset.id === String(id));
    }
    details.render(character);
  }
}
