/*
 * Draws the season's reward in a bottom panel. `render` first has open cards closed, then fills
 * the template with texts from `buildTemplateVariables`, which copes with an absent answer and
 * absent parts.
 */
import { formatFull } from '../../application/formatting/number-formats';
import { BottomPanelView } from '../../shell';
import { isEmpty, type Numeric, numberIn } from '../../views/server-values';
import type { SeasonAnswer, SeasonPart } from './answers';

/** Shows the experience that the guild's last season has earned the player, with the details on request. */
export class SeasonPanelView extends BottomPanelView {
  override render(answer?: SeasonAnswer | null): void {
    // Open cards close on this event. Otherwise they would cover the panel.
    this.framework.notify('launching_season_panel', 'panel');
    this.drawContent(this.markup('season_panel_template', 'season_panel', this.buildTemplateVariables(answer)));
  }

  buildTemplateVariables(answer?: SeasonAnswer | null): object {
    // An answer of `false` gets past `??`, but reading fields from it just gives undefined, as
    // with an empty object.
    const { xp, gp, war } = answer ?? {};
    const part = (title: 'gp' | 'war', season: SeasonPart) => ({
      season: this.getText(`season_panel.${title}_season`),
      rank_title: this.getText(`season_panel.${title}_rank`),
      note: this.getText(`season_panel.${title}_note`),
      season_percent: `${season.season_percent ?? ''}`,
      rank: placeOf(season.rank),
      reward: pointsOf(season.reward),
    });
    // The war's part depends on its reward, not its rank: rank 3 with a reward of 0 is left out.
    const has_war = numberIn(war?.reward) > 0;
    const parts = [part('gp', gp ?? {}), ...(war && has_war ? [part('war', war)] : [])];
    return { src: this.getImage('xp_coin'), xp: pointsOf(xp), has_war, parts };
  }
}

const pointsOf = (points?: Numeric): string => (isEmpty(points) ? '' : formatFull(points));

/**
 * A rank of '3' gives "#3", while 0, null and a missing rank give "N/A".
 */
const placeOf = (rank?: Numeric | null): string => (numberIn(rank) ? `#${rank}` : 'N/A');
