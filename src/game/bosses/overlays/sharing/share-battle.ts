import type { Framework } from '../../../../framework/index';
import { openPanel } from '../../../shell';
import type { SharePanelOptions } from './boss-share-panel-view';

/** Slides up the ways to bring others into a battle. */
export function shareBattle(framework: Framework, options: SharePanelOptions): void {
  const draw = (panel: { render(): void; render_raid(): void }) =>
    options.model.get('type') === 'raid' ? panel.render_raid() : panel.render();
  openPanel(framework, 'boss_share_panel_view', 'BossSharePanelView', draw, { options });
}
