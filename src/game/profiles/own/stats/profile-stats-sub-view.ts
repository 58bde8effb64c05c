import $ from 'jquery';
import { enter } from '../../../application';
import { header } from '../../../application/navigation/screens';
import { type Count, listOf } from '../../../views/reading';
import { view, ZEPView } from '../../../views/zep-view';
import type { OwnProfileAnswer } from '../../answers';
import { figure } from '../../figures';

const inWords = ({ name, value }: { name: string; value: Count }) => ({ name, value: figure(value) });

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
    enter(this, 'inline', 'profile_stats_sub_view');
  }
}
