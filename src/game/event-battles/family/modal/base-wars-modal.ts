import type { Markup, Texts } from '../../../../framework/names';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { WarKey } from '../events';
import { WarLayer } from '../war-part';

/** The pages with tabs and the small cards. Some exist in one war only. */
export type ModalSection =
  | 'info'
  | 'help'
  | 'rewards'
  | 'locked_war'
  | 'saved_target'
  | 'dropped_target'
  | 'char_chooser'
  | 'locked_leaderboard'
  | 'tokens_purchased'
  | 'faction_healed';

/** The functions that draw the sections. */
export type Pages = { [S in ModalSection]?: (data: never) => void };

/** Text keys of a help topic: its heading, then its paragraphs. */
export type HelpPart<K extends WarKey = WarKey> = [title: Texts[K] & string, ...copies: (Texts[K] & string)[]];

const PAGES = ['help', 'info', 'rewards'] as const;
type Page = (typeof PAGES)[number];

/** Base of the war's help pages and cards. */
@view<BaseWarsModal>({
  events: {
    'click .fw_modal_tab': 'changeTab',
    'click .bb_modal_close': 'close',
    'click .war-results': 'renderResults',
    'click .war-last-leaderboard': 'renderLastLeaderboard',
  },
})
export abstract class BaseWarsModal extends WarLayer {
  protected abstract readonly info: HelpPart[];
  protected abstract readonly help: HelpPart[];
  protected abstract renderRewards(): void;

  override render(section: ModalSection, data?: unknown): void {
    (this.pages()[section] as ((data: unknown) => void) | undefined)?.(data);
  }

  protected pages(): Pages {
    return {
      info: () => this.openPage('info', this.helpMarkup(this.info, true)),
      help: () => this.openPage('help', this.helpMarkup(this.help)),
      rewards: () => this.renderRewards(),
      locked_war: () => this.openCard(this.lockedMarkup(), 'locked'),
      saved_target: () => this.openCard(this.warMarkup('wars_target_card_template', { is_saved: true })),
      dropped_target: () => this.openCard(this.warMarkup('wars_target_card_template')),
    };
  }

  changeTab({ currentTarget }: ViewEvent): void {
    this.render(currentTarget.dataset.section as Page);
  }

  renderResults(): void {
    this.close();
    this.notify('render_results');
  }

  renderLastLeaderboard(): void {
    this.close();
    this.notify('render_last_leaderboard');
  }

  /** Opens a page with tabs that covers the whole war. */
  protected openPage(page: Page, content_html: Markup | '' = ''): void {
    const tabs = PAGES.map((section) => ({
      section,
      text: this.getText(`${this.key}.${section}`),
      chosen: section === page,
    }));
    const bar = { back: `${this.key}_modal_close_button`, title: this.getText(`${this.key}.faction_title`) };
    this.showLayer(this.warMarkup('wars_big_modal_template', { ...bar, tabs, content_html }));
    this.$('details').first().prop('open', true);
  }

  /** Opens a small card. Tapping its content closes it. */
  protected openCard(content_html: Markup, title: 'faction_title' | 'locked' = 'faction_title'): void {
    const vars = { title: this.getText(`${this.key}.${title}`), content_html };
    this.showLayer(this.warMarkup('wars_small_modal_template', vars));
  }

  private helpMarkup(parts: HelpPart[], isInfo = false): Markup {
    const textOf = (key: HelpPart[number]) => this.getText(`${this.key}.${key}` as never);
    const vars = parts.map(([title, ...copies]) => ({ title: textOf(title), copies: copies.map(textOf) }));
    return this.warMarkup('wars_modal_help_template', { parts: vars, is_info: isInfo });
  }

  private lockedMarkup(): Markup {
    return this.warMarkup('wars_locked_template', {
      formatted_date: this.parent.getCurrentFormattedTS(),
      enabled: this.parent.canViewProfile(),
    });
  }
}
