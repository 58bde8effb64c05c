import $ from 'jquery';
import { enterContext } from '../../../application';
import { header } from '../../../application/navigation/screens';
import { listOf, type Numeric } from '../../../views/server-values';
import { view, ZEPView } from '../../../views/zep-view';
import type { OwnProfileAnswer } from '../../answers';
import { formatStat } from '../../format-stat';

const formattedStat = ({ name, value }: { name: string; value: Numeric }) => ({ name, value: formatStat(value) });

/** The tab with the player's statistics. */
@view<ProfileStatsSubView>({})
export class ProfileStatsSubView extends ZEPView {
  override render({ profile_stats_tab }: OwnProfileAnswer): void {
    header().setTitle(this.getText('header.stats'));
    const blocks = listOf(profile_stats_tab?.stat_sections).map(({ sections, ...block }) => ({
      ...block,
      parts: listOf(sections).map(({ stats, highlight, ...part }) => ({
        ...part,
        stats: listOf(stats).map(formattedStat),
        highlight: highlight && formattedStat(highlight),
      })),
    }));
    $('#profile_sub_view_wrapper').html(this.markup('profile_stats_template', 'profile', { blocks }));
    this.setElement($('#profile_sub_view_wrapper'));
    enterContext(this, 'inline', 'profile_stats_sub_view');
  }
}
