import $ from 'jquery';
import { enterContext } from '../../application';
import { header } from '../../application/navigation/screens';
import { safeMarkup } from '../../shell';
import { isEmpty, listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { InfoPage } from '../answers';

const TABS = ['tutorial', 'rules', 'about'] as const;
type Tab = (typeof TABS)[number];

/** Returns the page unless it is empty. An empty one mustn't be cached. */
const pageWithContent = (page: InfoPage): InfoPage | false =>
  [page.blocks, page.rows, page.tutorial_video_url].some((part) => !isEmpty(part)) && page;

/** Help pages of the event. Each page is loaded once. */
@view<BattleRoyaleEventInfoView>({ events: { 'click .br-event-info-tab': 'loadPanel' } })
export class BattleRoyaleEventInfoView extends ZEPView {
  panel_data: Record<Tab, InfoPage | null> = { tutorial: null, rules: null, about: null };
  curr_tab: Tab = 'tutorial';
  /** The tab that was tapped last. Its page may still be loading. */
  private requestedTab: Tab = 'tutorial';

  override render(): void {
    header().setTitle(this.getText('header.event_info'), true);
    $('#game_content').html(this.markup('br_event_info_view_template', 'battle_royale_event_info'));
    this.setElement($('#battle_royale_event_info_wrapper'));
    this.drawTabs();
    enterContext(this, 'inline', 'battle_royale_event_info_view');
    this.loadPanel();
  }

  /** Shows the tapped tab. If its page can't be loaded, the current one stays. */
  loadPanel(tap?: ViewEvent): void {
    const tab = TABS.find((name) => name === tap?.currentTarget.dataset.name) ?? this.curr_tab;
    const known = this.panel_data[tab];
    this.requestedTab = tab;
    if (known) this.renderPanel(tab, known);
    else {
      this.ask(
        `get_event_info/${tab}`,
        (page) => {
          this.panel_data[tab] = page;
          if (this.requestedTab === tab) this.renderPanel(tab, page);
        },
        { expects: pageWithContent },
      );
    }
  }

  private renderPanel(tab: Tab, page: InfoPage): void {
    this.curr_tab = tab;
    this.drawTabs();
    const template = tab === 'rules' ? 'br_event_info_table_template' : 'br_event_info_list_template';
    const address = page.tutorial_video_url ?? '';
    const vars = {
      event_name: page.event_name,
      rows: listOf(page.rows).map(({ cols }) => ({ cols: listOf(cols) })),
      video: tab === 'tutorial' && /^https:\/\//i.test(address) && address,
      blocks: listOf(page.blocks).map(({ id, header, parts }) => ({
        id,
        header_html: safeMarkup(header),
        parts: listOf(parts).map(({ message, list }) => ({ message, list: listOf(list), has_list: !isEmpty(list) })),
      })),
    };
    this.$('#br_event_info_content').html(this.markup(template, 'battle_royale_event_info', vars));
  }

  private drawTabs(): void {
    const tabs = TABS.map((name) => ({
      name,
      title: this.getText(`battle_royale_event_info.${name}`),
      chosen: name === this.curr_tab,
    }));
    this.$('#br_event_info_tabs').html(
      this.markup('br_event_info_tabs_template', 'battle_royale_event_info', { tabs }),
    );
  }
}
