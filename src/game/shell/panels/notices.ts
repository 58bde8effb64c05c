import type { Framework } from '../../../framework/index';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { AttributeResponse, AttributeResponseOptions } from './attribute-response-panel-view';

/** A short answer at the top, gone after some seconds. `layer` lifts it over cards, too: "z-2500". */
export function showToast(
  framework: Framework,
  kind: 'success' | 'failure' | 'send',
  message: string,
  layer?: string,
): void {
  const toast = framework.getPersistentView('generic_response_view', 'GenericResponseView');
  if (toast) toast[`${kind}Response`](message, layer);
}

/** Says in red why something can't be done. */
export function refuse(framework: Framework, desc: string, options?: AttributeResponseOptions): void {
  showNotice(framework, { desc, no_more_details: true }, options);
}

type Shortfall = Required<Pick<AttributeResponse, 'title' | 'diff' | 'small_icon' | 'icon'>>;

/** Says in red how much more of something the player needs. */
export function showShortfall(framework: Framework, shortfall: Shortfall, options?: AttributeResponseOptions): void {
  showNotice(framework, shortfall, options);
}

function showNotice(framework: Framework, response: AttributeResponse, options: AttributeResponseOptions = {}): void {
  const key = 'attribute_response_panel_view';
  const notice = framework.getPersistentView(key, 'AttributeResponsePanelView', options);
  if (!notice) return;
  notice.render({ continue: ZEPLanguage.fetch('card.cont'), ...response });
  OrrinMobile.setSoftContext(key, framework.newCallback({ fn: notice.close, scope: notice, args: [] }));
}
