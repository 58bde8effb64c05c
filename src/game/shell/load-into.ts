import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import { ZEPLanguage } from '../plugins';
import { safeMarkup } from '../plugins/safe-markup';
import { IN_BACKGROUND } from '../views/requests';
import type { ZEPView } from '../views/zep-view';

/**
 * Loads the content of a part of a screen. That part shows "Loading..." meanwhile, and the reason if loading fails:
 *
 *   loadInto(this, '#boss_activity_content', `do_get_boss_feed/${boss}`, (answer) => this.drawFeed(answer));
 *
 * Nothing is drawn if the part shows something else by the time of the answer. `expects` works as in `transact`.
 */
export async function loadInto<P extends Path>(
  view: ZEPView,
  part: string,
  path: P,
  draw: (answer: Answers[P]) => void,
  more?: { data?: object; expects?: (answer: Answers[P]) => unknown },
): Promise<void> {
  const waiting = line('panel.loading').addClass('waiting');
  const isWaiting = () => waiting[0]?.isConnected;
  view.$(part).empty().append(waiting);
  await view.ask(path, (_content, answer) => void (isWaiting() && draw(answer)), {
    ...IN_BACKGROUND,
    repeats: true,
    ...more,
    refused: (msg) => waiting.replaceWith(msg ? line('panel.refused').html(safeMarkup(msg)) : line('panel.refused')),
  });
  if (isWaiting()) waiting.replaceWith(line('panel.no_answer'));
}

const line = (key: 'panel.loading' | 'panel.refused' | 'panel.no_answer'): JQuery =>
  $('<p class="empty"></p>').text(ZEPLanguage.fetch(key));
