import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { enterContext, OrrinMobile } from '../../application';
import { safePageMarkup } from '../../shell';
import { listOf } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import type { Article } from './answers';

/** Base of the help pages with articles, which cover the game. Opening one replaces the other. */
@view<ArticlesView>({ events: { 'click .support-close': 'leave' } })
export abstract class ArticlesView extends ZEPView {
  protected abstract readonly context: 'support_view' | 'help_view';

  leave(): void {
    this.close();
    OrrinMobile.revertContext(this.context);
  }

  /** Removes the page without changing the context, when the player has opened another screen. */
  close(): void {
    this.$el.remove();
  }

  protected open(content: Markup): void {
    $('#support_modal_wrapper').remove();
    this.setElement($(this.framework.html('support_modal_template')));
    this.draw(content);
    this.$el.prependTo('#mobile_wrapper');
    enterContext(this, 'modal', this.context);
  }

  protected draw(content: Markup): void {
    this.$('#support_modal_content').html(content);
  }
}

export const safeArticles = (articles?: Article[] | null) =>
  listOf(articles).map(({ id, title, body }) => ({ id, title: safePageMarkup(title), body: safePageMarkup(body) }));
