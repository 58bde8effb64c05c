import $ from 'jquery';
import { enterContext } from '../../../application';
import { header } from '../../../application/navigation/screens';
import { listOf, type Numeric } from '../../../views/server-values';
import { view, ZEPView } from '../../../views/zep-view';
import type { OwnProfileAnswer } from '../../answers';
import { figure } from '../../figures';

const inWords = ({ name, value }: { name: string; value: Numeric }) => ({ name, value: figure(value) });

/** What the player has done so far, in figures. */
@view<ProfileStatsSubView>({})
export class ProfileStatsSubView extends ZEPView {
  override render({ profile_stats_tab }: OwnProfileAnswer): void {
    header().setTitle(this.getText('header.stats'));
    const blocks = listOf(profile_stats_tab?.stat_sections).map(({ sections, ...block }) => ({
      ...block,
      parts: listOf(sections).map(({ stats, highlight, ...part }) => ({
        ...part,
        stats: listOf(stats).map(inWords),
        highlight: highlight && inWords(highlight),
      })),
    }));
    $('#profile_sub_view_wrapper').html(this.markup('profile_stats_template', 'profile', { blocks }));
    this.setElement($('#profile_sub_view_wrapper'));
    enterContext(this, 'inline', 'profile_stats_sub_view');
  }
}
