import type { Markup, TemplateId } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { faceOf, fillFrom } from '../../../shell';
import { flagIn, listOf, numberIn } from '../../../views/reading';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { WarFeed, WarMessage } from '../../answers';
import { PATHS } from '../paths';
import { WarLayer } from '../war-part';

/** Of the war that runs or comes next, or of the last one. */
export type FeedSection = `${'' | 'last_'}${'feed' | 'leaderboard'}`;

/** Won, killed, lost, was killed. */
const RESULTS = [1, 2, 3, 4] as const;

/** Who has attacked whom, and who leads. */
@view<BaseWarsFeedView>({
  events: {
    'click .fw_list_tab': 'toggleTab',
    'click #bb_fw_leaderboard_fight': 'viewFightList',
  },
})
export abstract class BaseWarsFeedView extends WarLayer {
  /** It is about the last war. */
  show_last = false;
  /** Between feed and leaderboard. */
  protected readonly has_tabs: boolean = true;
  /** Draws what it says of an attack. */
  protected readonly words: TemplateId = 'wars_feed_words_template';

  protected abstract renderLeaderboard(): void;

  override render(section: FeedSection): void {
    this.show_last = section.startsWith('last');
    const isFeed = section.endsWith('feed');
    const { key, has_tabs, show_last } = this;
    const bar = { back: `${key}_feed_header_back`, title: this.getText(`${key}.${section}`) };
    // Whoever looks on comes to the board of the war that runs from here only.
    const is_running = show_last && flagIn(this.parent.header.header_data.is_active);
    const tabs = { has_tabs, is_running, war: show_last ? 'last_' : '' };
    this.lay(this.draw('wars_feed_template', { ...bar, ...tabs, is_board: !isFeed }));
    if (isFeed) this.renderFeed();
    else this.renderLeaderboard();
  }

  /** Everybody may see who leads. */
  toggleTab({ currentTarget }: ViewEvent): void {
    const section = currentTarget.dataset.section as FeedSection;
    if (section === 'feed') this.tellIfFighting('render_feed');
    else this.render(section);
  }

  viewFightList(): void {
    this.close();
    this.tell('return_to_target_list');
  }

  /** Which war it is about. */
  protected get war_ts(): string {
    const { current_ts, last_war_ts } = this.parent.header.header_data;
    return String((this.show_last ? last_war_ts : current_ts) || '');
  }

  /** Before the first war there is nothing to ask for. */
  private renderFeed(): void {
    const { war_ts } = this;
    const path = PATHS[this.key].feed;
    if (war_ts) fillFrom(this, `#${this.key}_feed_content`, `${path}${war_ts}`, (feed) => this.drawFeed(feed));
    else this.drawFeed({ is_empty: true });
  }

  private drawFeed({ messages, active }: WarFeed): void {
    const entries = listOf(messages).map((message) => {
      const entry = this.entry(message);
      return { ...entry, last: this.show_last, words_html: this.draw(this.words, entry) };
    });
    const formatted_date = this.show_last && this.dateOf(true);
    const names = { save: 'bb_fw_feed_save', drop: 'bb_fw_feed_drop' };
    const vars = { entries, names, formatted_date, active: flagIn(active) };
    this.$(`#${this.key}_feed_content`).html(this.draw('wars_feed_entries_template', vars));
  }

  /** What the player reads of an attack. */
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
