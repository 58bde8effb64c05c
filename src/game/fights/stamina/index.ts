import { player } from '../../application';
import { openPanel } from '../../shell';

/** Players can choose the stamina for attacks from this level on. */
const MIN_LEVEL_TO_CHOOSE = 75;

export const canChooseStamina = (): boolean => Number(player().get('lvl')) >= MIN_LEVEL_TO_CHOOSE;

/** Returns the stamina that an attack spends. Ignores a choice that the player's level doesn't allow. */
export const staminaOf = (chosen: unknown): number =>
  canChooseStamina() ? Math.max(1, Math.floor(Number(chosen)) || 1) : 1;

/** Lets the player choose the stamina for their next attacks. Going back changes nothing. */
export function chooseStamina(value: number, onChoose: (stamina: number) => void): void {
  openPanel('stamina_chooser_view', 'StaminaChooserView', (panel) => panel.render(value, onChoose));
}
