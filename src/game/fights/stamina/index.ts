import { player } from '../../application';
import { openPanel } from '../../shell';

/** From this level on players choose how much stamina an attack takes. */
const CHOSEN_FROM = 75;

export const canChooseStamina = (): boolean => Number(player().get('lvl')) >= CHOSEN_FROM;

/** What an attack really takes, whatever an older fight or another account has left behind. */
export const staminaOf = (chosen: unknown): number =>
  canChooseStamina() ? Math.max(1, Math.floor(Number(chosen)) || 1) : 1;

/** Lets the player choose the stamina of the next attacks. The back button leaves it as it was. */
export function chooseStamina(value: number, chosen: (stamina: number) => void): void {
  openPanel('stamina_chooser_view', 'StaminaChooserView', (panel) => panel.render(value, chosen));
}
