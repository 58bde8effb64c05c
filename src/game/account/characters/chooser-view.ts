import { ZEPImageManager } from '../../plugins';
import { isSameId, listOf } from '../../views/server-values';
import { type ViewEvent, ZEPView } from '../../views/zep-view';
import type { Character, CharacterChoices } from './answers';
import { describe } from './types';

/** Portraits to choose from, above the details of the one that was tapped. */
export class ChooserView extends ZEPView {
  private characters: Character[] = [];

  showDetails({ currentTarget }: ViewEvent): void {
    this.renderDetails(currentTarget.dataset.id);
  }

  /** What the portraits are drawn from. */
  protected take({ char_items }: CharacterChoices): object[] {
    this.characters = listOf(char_items);
    return this.characters.map((character) => ({
      ...character,
      ...describe(character.type),
      src: ZEPImageManager.getImagePathFromUrl(character.src ?? ''),
    }));
  }

  /** The server names a character by a number here and by a text there. */
  protected find(id: unknown): Character | undefined {
    return this.characters.find((character) => isSameId(character.id, id));
  }

  protected renderDetails(id: unknown): void {
    const character = this.find(id);
    const details = this.framework.getPersistentView('char_detail_view', 'CharDetailView');
    if (!character || !details) return;
    for (const portrait of this.$('.char-portrait')) {
      portrait.classList.toggle('char-selected', portrait.dataset.id === String(id));
    }
    details.render(character);
  }
}
