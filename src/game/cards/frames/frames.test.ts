/*
 * Tests a question whose "Yes" leads to another card, and a card around a view that outlives it.
 * Both tests first open a layer with `render` and then fill it with `drawCard`, which exchanges
 * the content and keeps the layer.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { OrrinMobile } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import { drawCard } from '../../shell';
import { ZEPView } from '../../views/zep-view';
import type { InlineCard } from '../card';
import { questionFrame, viewCard } from './index';

beforeEach(async () => {
  await startGame({ answers: { 'refresh_user/': {} } });
});

const tapCard = (selector: string) => tap(`#generic_modal_container ${selector}`);

test('the next card replaces a question in the same layer, and "No" closes it', () => {
  const removed = vi.fn();
  const remove: InlineCard<{ uid: number }> = {
    template: 'generic_modal_template',
    vars: ({ uid }) =>
      questionFrame('Remove Member?', 'Really <b>now</b>?', {
        class: 'ember',
        id: 'remove',
        data: { key: 'uid', value: uid },
      }),
    taps: {
      '#remove': (card, { currentTarget }) => {
        // The number 1002 became a data attribute of the button. Attributes hold text, so the
        // handler gets '1002'.
        removed(currentTarget.dataset.uid);
        // `thanks` is declared further down, which works because it is read only when the button
        // is tapped.
        drawCard(card, thanks, 'Gone');
      },
    },
  };
  const thanks: InlineCard<string> = { template: 'inline_card_modal_template', vars: (msg) => ({ msg_html: msg }) };

  inlineCard().render('modal_full', 'First');
  drawCard(inlineCard(), remove, { uid: 1002 });
  // The question is shown as plain text, so its tags appear as characters instead of making a word
  // bold.
  expect($('#generic_modal_content').text().trim()).toBe('Really <b>now</b>?');
  tapCard('#remove');
  expect(removed).toHaveBeenCalledExactlyOnceWith('1002');
  // The class `z-2010` came with `modal_full`. Finding it here shows that the layer is still the
  // first one.
  expect($('#inline_card_container.z-2010').text().trim()).toBe('Gone');

  drawCard(inlineCard(), remove, { uid: 1002 });
  tapCard('.button.grey');
  expect($('#inline_card_container').length).toBe(0);
});

test('a view keeps its taps when it moves from one card to another', () => {
  const tapped = vi.fn();
  const bank = new ZEPView({ events: { 'click button': tapped } });
  bank.framework = OrrinMobile.framework;
  bank.$el.html('<button id="deposit">Deposit</button>');
  const card = viewCard(
    () => bank,
    (title: string) => ({ title }),
  );
  for (const title of ['Bank', 'Bank of Frost Bay']) {
    // Removes the previous layer with the view inside. The second pass is therefore the one that
    // fails if `viewCard` doesn't bind the view's events again.
    inlineCard().render('modal', 'Loading');
    drawCard(inlineCard(), card, title);
    expect($('#generic_modal_container h2').text()).toBe(title);
    tapCard('#deposit');
  }
  expect(tapped).toHaveBeenCalledTimes(2);
});
