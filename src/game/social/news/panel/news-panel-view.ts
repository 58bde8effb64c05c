import $ from 'jquery';
import type { Path, VarsOf } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { inlineCard } from '../../../application/navigation/screens';
import {
  attackPlayer,
  BottomPanelView,
  gainsOf,
  openPanel,
  safeMarkup,
  showPlayer,
  showRefusal,
  withPlainSpaces,
} from '../../../shell';
import type { BottomPanelOptions } from '../../../shell/panels/bottom-panel-view';
import { messageIn } from '../../../views/refusals';
import { flagIn, type Numeric } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import { pathOf } from '../../paths';
import type { HelpResult } from '../answers';
import { type HelpKind, helpPath, idsIn } from '../help-requests';
import { patternOf, wrapMatches } from '../wrap-matches';
import { ACTIONS, textOf } from './actions';

/** The tapped entry. */
export interface NewsPanelArgs {
  /** Name of the entry's action. */
  button_class?: string;
  /** Element id of the entry. It contains the ids that the action needs. */
  button_id?: string;
  /** Only entries of the history can be deleted. */
  type?: 'history' | 'social';
  action_type?: string;
  ts?: Numeric;
  /** The player who caused the entry. */
  u_id?: Numeric;
  /** The player who can be attacked in return. */
  tu_id?: Numeric;
  is_own?: boolean;
  disabled?: boolean;
  /** The panel offers to delete the whole history. */
  clear_all?: boolean;
  /** The screen below the panel. It is refreshed after an action. */
  feed_view?: { refresh(scroll?: number): void };
}

/** What the player did for an ally. */
export type AllyAction = HelpKind | 'attack_boost' | 'boost' | 'gift' | 'boss_error';

export type Result = Pick<HelpResult, 'msg' | 'response'> & {
  txn?: unknown;
  /** Name to highlight in the message. */
  alias?: string | false;
  /** Icon before the message. */
  icon?: string;
};

/** Shows the result of an action in a panel, over any screen. */
export const showActionResult = (outcome: 'Success' | 'Failure', action: AllyAction, result: Result): void =>
  openPanel('news_panel_view', 'NewsPanelView', (panel) => panel[`render${outcome}`](action, result));

/** The panel with the actions of a news entry. It also shows the results of actions, those of other screens included. */
@view<NewsPanelView>({
  events: {
    'click .bb-close-panel, .bb_close_response_panel, .panel-message': 'close',
    'click .bb-news-action': 'act',
    'click .bb-news-profile': 'viewAuthor',
    'click .bb-remove-post': 'deletePost',
  },
})
export class NewsPanelView extends BottomPanelView {
  private entry: NewsPanelArgs = {};

  override postInit({ parent_view, ...entry }: BottomPanelOptions & NewsPanelArgs): void {
    super.postInit({ parent_view });
    this.entry = entry;
  }

  /** The panel is closed when an answer arrives. What counts is whether the screen below it is still the same. */
  override trackPresence(): () => boolean {
    const context = OrrinMobile.getCurrentContext();
    return () => OrrinMobile.getCurrentContext() === context;
  }

  // --- actions of an entry

  override render(): void {
    this.drawContent(this.markup('news_panel_template', ['news', 'social'], this.buildTemplateVars()));
  }

  act(): void {
    this.close();
    ACTIONS[this.entry.button_class ?? '']?.run(this);
  }

  /** Opens the profile of the player in the entry's id, or else of its author. */
  viewProfile(): void {
    const [id = this.entry.u_id] = idsIn(this.entry.button_id);
    if (id) showPlayer(id);
  }

  viewAuthor(): void {
    this.close();
    showPlayer(`${this.entry.u_id}`);
  }

  attackPlayer(): void {
    attackPlayer(this, undefined, this.entry.tu_id);
  }

  attackHelp(): void {
    attackPlayer(this, undefined, idsIn(this.entry.button_id)[0]);
  }

  help(kind: HelpKind): void {
    const path = helpPath(kind, this.entry.button_id);
    if (!path) {
      showRefusal(this.getText('news.expired'));
      return;
    }
    const refresh = this.refreshLater();
    this.transact(undefined, path, {
      expects: ({ response }) => flagIn(response?.txn),
      draw: (_yes, answer) => {
        showActionResult('Success', kind, answer);
        inlineCard().render('modal', this.getText('news.helped'));
        refresh();
      },
      refused: (msg) => {
        showActionResult('Failure', kind, { msg });
      },
      refresh,
    });
  }

  deletePost(): void {
    const { action_type, ts, button_id } = this.entry;
    this.close();
    const path = pathOf('delete_history_message/log', action_type, ts);
    if (path) this.deleteEntries(path, `#${CSS.escape(`${button_id}`)}`);
  }

  clearAllHistory(): void {
    this.deleteEntries('delete_all_history_messages/', '#game_activity_list > .row');
  }

  private deleteEntries(path: Extract<Path, `delete_${string}`>, entries: string): void {
    this.transact(undefined, path, {
      draw: () => $(entries).remove(),
      refresh: this.refreshLater(),
    });
  }

  /** Returns a function that refreshes the screen below. The panel may show another entry by the time it is called. */
  private refreshLater(): () => void {
    const { feed_view } = this.entry;
    return () => feed_view?.refresh($('#page_wrapper').scrollTop());
  }

  private buildTemplateVars(): VarsOf<'news_panel_template'> {
    const { button_class = '', action_type, type, u_id, is_own, disabled, clear_all } = this.entry;
    const text = textOf(button_class, action_type);
    const isProfile = ACTIONS[button_class]?.isProfile;
    return {
      disabled,
      action: text && { text: this.getText(text), colour: is_own || isProfile ? 'frost' : 'ember' },
      has_author: u_id && !is_own && !isProfile,
      can_delete: type === 'history' && !clear_all,
    };
  }

  // --- results

  renderSuccess(action: AllyAction, result: Result = {}): void {
    const { xp, cash } = result.response ?? {};
    const gains = gainsOf(['coin', cash], ['other', xp, this.getText('header.xp')]);
    this.drawResult(
      { id: 'news_panel_success', colour: 'moss', sign: 'sent', gains, icon: action === 'attack_boost' && 'boosts' },
      result,
    );
  }

  renderFailure(_action: AllyAction, result: Result = {}): void {
    this.drawResult(
      { id: 'news_panel_failure', colour: 'ember', sign: 'send-fail', text: this.getText('panel.refused') },
      result,
    );
  }

  private drawResult(
    { text = '', ...vars }: { text?: string; icon?: unknown; [name: string]: unknown },
    result: Result,
  ): void {
    const { icon = vars.icon, alias } = result;
    const msg_html = safeMarkup(withPlainSpaces(messageIn(result.response) ?? messageIn(result) ?? text));
    this.drawContent(this.markup('news_panel_result_template', 'social', { ...vars, icon, msg_html }));
    this.highlightAlias(alias);
  }

  private highlightAlias(alias: Result['alias']): void {
    const [message] = this.$('#news_panel_msg_content');
    if (message && alias) wrapMatches(message, patternOf(alias), highlighted);
  }
}

const highlighted = (textContent: string): HTMLElement =>
  Object.assign(document.createElement('b'), { className: 'text-gold', textContent });
