import $ from 'jquery';
import { OrrinMobile } from '../../../application';
import { boosts, footer } from '../../../application/navigation/screens';
import { faceOf, openPanel, pictureOf, safeMarkup, showPlayer } from '../../../shell';
import { flagIn, listOf } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import { ageOf } from '../age';
import type { HistoryAnswer, HistoryEntry } from '../answers';
import type { NewsPanelArgs } from '../panel/news-panel-view';

/** The player's history: attacks, gifts and other events. */
@view<GameActivityView>({
  events: {
    'click .row': 'messageOptions',
    'click #clear_all_history': 'clearOptions',
    'click .view-profile-action': 'viewProfile',
    'click .boost-action': 'sendBoosts',
    'click .user-profile-action': 'userProfile',
  },
})
export class GameActivityView extends ZEPView {
  private entries: HistoryEntry[] = [];

  override render(answer: HistoryAnswer): void {
    OrrinMobile.setAnalyticsScreen('news_history');
    this.setElement($('#news_collection'));
    this.draw(answer);
  }

  /** Loads the history again, after an entry was deleted or answered. */
  refresh(): void {
    this.refreshFrom('load_news_new/', this.draw);
  }

  messageOptions({ currentTarget }: ViewEvent): void {
    const entry = this.entries[Number(currentTarget.dataset.place)];
    if (!entry) return;
    const { full_ts: ts, u_id, tu_id, type: action_type, is_own } = entry;
    const button_class = `${actionOf(entry)}-action`;
    this.offer({ ts, u_id, tu_id, action_type, is_own: flagIn(is_own), button_id: idOf(entry), button_class });
  }

  clearOptions(): void {
    this.offer({ clear_all: true, button_class: 'clear-all-action' });
  }

  // --- links in a message (the entry must not receive their taps)

  viewProfile(tap: ViewEvent): void {
    tap.stopPropagation();
    const [, id] = tap.currentTarget.id.split('_');
    if (id) showPlayer(id);
  }

  sendBoosts(tap: ViewEvent): void {
    tap.stopPropagation();
    boosts().render();
  }

  userProfile(tap: ViewEvent): void {
    tap.stopPropagation();
    footer().navProfile();
  }

  private offer(entry: NewsPanelArgs): void {
    openPanel('news_panel_view', 'NewsPanelView', (panel) => panel.render(), {
      options: { ...entry, type: 'history', feed_view: this },
    });
  }

  private draw({ activity }: HistoryAnswer): void {
    const entries = listOf(activity);
    // The server sends this title in place of an empty list.
    const [empty] = entries.length === 1 && entries[0]?.title === 'Empty List' ? entries : [];
    this.entries = empty ? [] : entries;
    const vars = { rows: this.entries.map(rowOf), none: safeMarkup(empty?.msg) || this.getText('activity.none') };
    this.$el.html(this.markup('game_activity_template', 'activity', vars));
  }
}

/** Returns the element id of the row. The panel removes the row by it. */
const idOf = ({ full_ts, u_id }: HistoryEntry): string => `${full_ts}_${u_id ?? ''}`;

const actionOf = ({ type = '', act }: HistoryEntry): string | undefined =>
  /^(energy|stamina)_boosts_send$/.test(type) ? 'boost' : act?.type;

function rowOf(entry: HistoryEntry, place: number): object {
  const { title, msg, ts, u_id, src } = entry;
  const face = faceOf({ name: title, src: u_id ? pictureOf({ u_id, src }) : src });
  return { place, id: idOf(entry), title, msg_html: safeMarkup(msg, ...LINKS), age: ageOf(ts), ...face };
}

/** Classes of the links that messages may contain. */
const LINKS = ['view-profile-action', 'boost-action', 'user-profile-action'];
