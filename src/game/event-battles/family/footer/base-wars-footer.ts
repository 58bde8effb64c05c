import $ from 'jquery';
import { WarPart } from '../war-part';

export interface Tab {
  id: string;
  icon: string;
  text: string;
  class?: string;
}

/** Base of the war's navigation bar. Subclasses bind the taps to its `launch…` methods. */
export abstract class BaseWarsFooter extends WarPart {
  /** Two tabs on each side of the power button. */
  protected abstract tabs(): [Tab, Tab, Tab, Tab];
  /** Element id of the button that shows and changes how much stamina an attack spends. */
  protected abstract readonly powerButtonId: string;

  override render(): void {
    const tabs = this.tabs();
    this.setElement($(`#${this.key}_footer_container`));
    const { stamina } = this.parent;
    const vars = { before: tabs.slice(0, 2), after: tabs.slice(2), power_button_id: this.powerButtonId, stamina };
    this.$el.html(this.warMarkup('wars_footer_template', vars));
  }

  launchFeed(): void {
    this.notifyIfFighting('render_feed');
  }

  launchLeaderboard(): void {
    this.notifyIfFighting('render_leaderboard');
  }

  launchAttackChooser(): void {
    this.notifyIfFighting('render_chooser');
  }

  launchProfile(): void {
    this.notifyIfFighting('render_profile');
  }

  launchHelp(): void {
    this.notify('launch_help');
  }
}
