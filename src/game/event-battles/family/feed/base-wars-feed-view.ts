import type { Markup, TemplateId } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { faceOf, loadInto } from '../../../shell';
import { flagIn, listOf, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { WarFeed, WarMessage } from '../../answers';
import { PATHS } from '../paths';
import { WarLayer } from '../war-part';

/** Sections with "last_" show the last war, the others the current or next one. */
export type FeedSection = `${'' | 'last_'}${'feed' | 'leaderboard'}`;

/** Values of `result_id`: won, killed, lost, was killed. */
const RESULTS = [1, 2, 3, 4] as const;

/** Base of the overlay with the latest attacks and the leaderboard. */
@view<BaseWarsFeedView>({
  events: {
    'click .fw_list_tab': 'toggleTab',
    'click #bb_fw_leaderboard_fight': 'viewFightList',
  },
})
export abstract class BaseWarsFeedView extends WarLayer {
  /** Whether the last war is shown instead of the current one. */
  show_last = false;
  /** Whether there are tabs for feed and leaderboard. */
  protected readonly has_tabs: boolean = true;
  /** Template for the text of one attack. */
  protected readonly entryTemplate: TemplateId = 'wars_feed_words_template';

  protected abstract renderLeaderboard(): void;

  override render(section: FeedSection): void {
    this.show_last = section.startsWith('last');
    const isFeed = section.endsWith('feed');
    const { key, has_tabs, show_last } = this;
    const bar = { back: `${key}_feed_header_back`, title: this.getText(`${key}.${section}`) };
    // This tab is the only way to the current leaderboard for players who aren't fighting.
    const is_running = show_last && flagIn(this.parent.header.header_data.is_active);
    const tabs = { has_tabs, is_running, war: show_last ? 'last_' : '' };
    this.showLayer(this.warMarkup('wars_feed_template', { ...bar, ...tabs, is_board: !isFeed }));
    if (isFeed) this.renderFeed();
    else this.renderLeaderboard();
  }

  /** Switches the tab. Only fighters can open the current feed. */
  toggleTab({ currentTarget }: ViewEvent): void {
    const section = currentTarget.dataset.section as FeedSection;
    if (section === 'feed') this.notifyIfFighting('render_feed');
    else this.render(section);
  }

  viewFightList(): void {
    this.close();
    this.notify('return_to_target_list');
  }

  /** Timestamp of the war that is shown. Empty if there hasn't been one. */
  protected get war_ts(): string {
    const { current_ts, last_war_ts } = this.parent.header.header_data;
    return String((this.show_last ? last_war_ts : current_ts) || '');
  }

  private renderFeed(): void {
    const { war_ts } = this;
    const path = PATHS[this.key].feed;
    if (war_ts) loadInto(this, `#${this.key}_feed_content`, `${path}${war_ts}`, (feed) => this.drawFeed(feed));
    else this.drawFeed({ is_empty: true });
  }

  private drawFeed({ messages, active }: WarFeed): void {
    const entries = listOf(messages).map((message) => {
      const entry = this.entry(message);
      return { ...entry, last: this.show_last, words_html: this.warMarkup(this.entryTemplate, entry) };
    });
    const formatted_date = this.show_last && this.dateOf(true);
    const names = { save: 'bb_fw_feed_save', drop: 'bb_fw_feed_drop' };
    const vars = { entries, names, formatted_date, active: flagIn(active) };
    this.$(`#${this.key}_feed_content`).html(this.warMarkup('wars_feed_entries_template', vars));
  }

  /** Returns the template variables for one attack. */
  protected entry(message: WarMessage): object {
    const { feed_ts, result_id, did_initiate, attacker_alias: name, attacker_img: src } = message;
    const isOwn = flagIn(did_initiate);
    const result = RESULTS.find((id) => id === numberIn(result_id));
    return {
      ...message,
      enid: message.attacker_eu_id,
      ...faceOf({ name, src }),
      is_saved: flagIn(message.is_saved),
      ts: OrrinMobile.formatTime(feed_ts),
      msg: result && this.getText(`${this.key}.faction_feed_msg_${result}`),
      style: isOwn ? 'moss' : 'blood',
      r_msg: this.getText(`${this.key}.${isOwn ? 'outgoing' : 'incoming'}`),
    };
  }

  protected showBoard(markup: Markup): void {
    this.$(`#${this.key}_feed_content`).html(markup);
  }
}
