import { openPanel } from '../../../shell';
import type { SharePanelOptions } from './boss-share-panel-view';

/** Opens the panel to invite others to a battle. */
export function shareBattle(options: SharePanelOptions): void {
  const draw = (panel: { render(): void; render_raid(): void }) =>
    options.model.get('type') === 'raid' ? panel.render_raid() : panel.render();
  openPanel('boss_share_panel_view', 'BossSharePanelView', draw, { options });
}
