import $ from 'jquery';
import type { Path } from '../../../../framework/names';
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
import { type Call, helpPath, idsIn } from '../calls';
import { literally, wrapWords } from '../wrap-words';
import { ACTIONS, textOf } from './actions';

/** The entry that was tapped. */
export interface NewsPanelArgs {
  /** What can be done about it, by the name of an action. */
  button_class?: string;
  /** The id of the entry, with what its action needs to know. */
  button_id?: string;
  /** An entry of the history can be removed. */
  type?: 'history' | 'social';
  action_type?: string;
  ts?: Numeric;
  /** Whom it is about, and who can be attacked for it. */
  u_id?: Numeric;
  tu_id?: Numeric;
  is_own?: boolean;
  disabled?: boolean;
  /** All of the history goes at once. */
  clear_all?: boolean;
  /** The screen below, which shows how things stand afterwards. */
  feed_view?: { refresh(scroll?: number): void };
}

/** What was done for a player. */
export type Deed = Call | 'attack_boost' | 'boost' | 'gift' | 'boss_error';

export type Result = Pick<HelpResult, 'msg' | 'response'> & {
  txn?: unknown;
  /** The player whose name stands out. */
  alias?: string | false;
  /** Before the words. */
  icon?: string;
};

/** Slides up with what came of something, wherever it was done. */
export const tellResult = (outcome: 'Success' | 'Failure', deed: Deed, result: Result): void =>
  openPanel('news_panel_view', 'NewsPanelView', (panel) => panel[`render${outcome}`](deed, result));

/** Offers what can be done about an entry of the news, and tells what came of it there and elsewhere. */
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

  /** The panel is closed by then: what came of its actions is for whoever still looks at the screen below. */
  override trackPresence(): () => boolean {
    const context = OrrinMobile.getCurrentContext();
    return () => OrrinMobile.getCurrentContext() === context;
  }

  // --- an entry

  override render(): void {
    this.drawContent(this.markup('news_panel_template', ['news', 'social'], this.buildTemplateVars()));
  }

  act(): void {
    this.close();
    ACTIONS[this.entry.button_class ?? '']?.run(this);
  }

  /** Whom the entry names, or else who has caused it. */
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

  help(call: Call): void {
    const path = helpPath(call, this.entry.button_id);
    if (!path) {
      showRefusal(this.getText('news.expired'));
      return;
    }
    const refresh = this.refreshing();
    this.transact(undefined, path, {
      expects: ({ response }) => flagIn(response?.txn),
      draw: (_yes, answer) => {
        tellResult('Success', call, answer);
        inlineCard().render('modal', this.getText('news.helped'));
        refresh();
      },
      refused: (msg) => {
        tellResult('Failure', call, { msg });
      },
      refresh: refresh,
    });
  }

  deletePost(): void {
    const { action_type, ts, button_id } = this.entry;
    this.close();
    const path = pathOf('delete_history_message/log', action_type, ts);
    if (path) this.erase(path, `#${CSS.escape(`${button_id}`)}`);
  }

  clearAllHistory(): void {
    this.erase('delete_all_history_messages/', '#game_activity_list > .row');
  }

  private erase(path: Extract<Path, `delete_${string}`>, entries: string): void {
    this.transact(undefined, path, {
      draw: () => $(entries).remove(),
      refresh: this.refreshing(),
    });
  }

  /** For later: by then the panel may be about something else. */
  private refreshing(): () => void {
    const { feed_view } = this.entry;
    return () => feed_view?.refresh($('#page_wrapper').scrollTop());
  }

  private buildTemplateVars(): object {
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

  // --- what came of something

  renderSuccess(deed: Deed, result: Result = {}): void {
    const { xp, cash } = result.response ?? {};
    const gains = gainsOf(['coin', cash], ['other', xp, this.getText('header.xp')]);
    this.tell(
      { id: 'news_panel_success', colour: 'moss', sign: 'sent', gains, icon: deed === 'attack_boost' && 'boosts' },
      result,
    );
  }

  renderFailure(_deed: Deed, result: Result = {}): void {
    this.tell(
      { id: 'news_panel_failure', colour: 'ember', sign: 'send-fail', words: this.getText('panel.refused') },
      result,
    );
  }

  private tell(
    { words = '', ...look }: { words?: string; icon?: unknown; [part: string]: unknown },
    result: Result,
  ): void {
    const { icon = look.icon, alias } = result;
    const msg_html = safeMarkup(withPlainSpaces(messageIn(result.response) ?? messageIn(result) ?? words));
    this.drawContent(this.markup('news_panel_result_template', 'social', { ...look, icon, msg_html }));
    this.highlightAlias(alias);
  }

  private highlightAlias(alias: Result['alias']): void {
    const [words] = this.$('#news_panel_msg_content');
    if (words && alias) wrapWords(words, literally(alias), highlighted);
  }
}

const highlighted = (textContent: string): HTMLElement =>
  Object.assign(document.createElement('b'), { className: 'text-gold', textContent });
