import $ from 'jquery';
import type { KeptView, ViewKey, ViewKeys, ViewName, ViewOptions } from '../../../framework/names';
import { addLayer, OrrinMobile } from '../../application';
import type { BottomPanelView } from './bottom-panel-view';
import type { PanelOptions } from './panel-view';

type PanelKey = { [K in ViewKey]: KeptView<K> extends BottomPanelView ? K : never }[ViewKey];

type Panel<K extends PanelKey> = KeptView<K> & BottomPanelView;

interface Opening<K extends PanelKey> extends PanelOptions {
  options?: Omit<ViewOptions<ViewKeys[K] & ViewName>, 'parent_view'>;
  /** Selector of the element that the panel covers. The default is the whole game. */
  container?: string;
}

/**
 * Slides a panel up from the bottom, and replaces an open one:
 *
 *   openPanel('hoard_panel_view', 'HoardPanelView', (panel) => panel.render());
 */
export function openPanel<K extends PanelKey>(
  key: K,
  className: ViewKeys[K] & ViewName,
  draw: (panel: Panel<K>) => void,
  { options, container = '#game_container', ...style }: Opening<K> = {},
): void {
  const { framework } = OrrinMobile;
  const host = framework.fetchView('panel');
  if (!host) return;
  const panel = framework.getPersistentView(key, className, { ...options, parent_view: host } as never) as Panel<K>;
  if (!panel) return;
  host.setSubView(panel);
  $(container).prepend(host.render(true, style).el);
  addLayer(panel, { el: host.$('#bb_bottom_panel_container')[0] });
  draw(panel);
}
