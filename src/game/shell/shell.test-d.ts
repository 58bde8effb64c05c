// Tests that the compiler refuses unsafe markup. This file is never run.
import type { Frame } from '../cards/frames';
import type { AcceptPanelView, BottomPanelView, ModalView } from './panels';

export function refused(msg: string, thanks: AcceptPanelView, panel: BottomPanelView, modal: ModalView): Frame {
  // @ts-expect-error texts from the server need `safeMarkup`
  thanks.render(msg);
  // @ts-expect-error
  panel.drawContent(`<p>${msg}</p>`);
  // @ts-expect-error
  modal.render('Skill Points', { desc: msg });
  // @ts-expect-error
  return { content_html: msg };
}
