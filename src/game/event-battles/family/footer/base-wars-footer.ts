import $ from 'jquery';
import { WarPart } from '../war-part';

export interface Tab {
  id: string;
  icon: string;
  text: string;
  class?: string;
}

/** The ways to all parts of the war. Its subclass says which tap launches what. */
export abstract class BaseWarsFooter extends WarPart {
  /** Two on each side of the strike, which says how much an attack spends. */
  protected abstract tabs(): [Tab, Tab, Tab, Tab];
  /** The id of what opens the chooser. */
  protected abstract readonly strike: string;

  override render(): void {
    const tabs = this.tabs();
    this.setElement($(`#${this.key}_footer_container`));
    const { stamina } = this.parent;
    const vars = { before: tabs.slice(0, 2), after: tabs.slice(2), strike: this.strike, stamina };
    this.$el.html(this.draw('wars_footer_template', vars));
  }

  launchFeed(): void {
    this.tellIfFighting('render_feed');
  }

  launchLeaderboard(): void {
    this.tellIfFighting('render_leaderboard');
  }

  launchAttackChooser(): void {
    this.tellIfFighting('render_chooser');
  }

  launchProfile(): void {
    this.tellIfFighting('render_profile');
  }

  launchHelp(): void {
    this.tell('launch_help');
  }
}
