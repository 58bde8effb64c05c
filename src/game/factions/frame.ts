import $ from 'jquery';
import type { Markup } from '../../framework/names';
import { header } from '../application/navigation/screens';
import type { ZEPView } from '../views/zep-view';

/** Replaces the current screen with a page about guilds. The first element of the page becomes the view's element. */
export function openPage(view: ZEPView, title: string, content_html: Markup): void {
  header().setTitle(title, true);
  $('#game_content').html(view.framework.html('faction_container_template', { content_html }));
  view.setElement($('#faction_container > :first-child'));
}
