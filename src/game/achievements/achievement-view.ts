import $ from 'jquery';
import { enterContext, load } from '../application';
import { header } from '../application/navigation/screens';
import { ZEPLanguage } from '../plugins';
import { type Amount, gainsOf, showFilter } from '../shell';
import { numberIn, percentOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { AchievementsAnswer, AchievementTile } from './answers';
import { type Achievements, isEarned, parseAchievementData } from './model';

/** The page with all achievements, by category. */
@view<AchievementView>({
  events: {
    'click .bb_profile_achievement_toggle': 'hideAchievementDetails',
    'click .progress-bar-container': 'hideAchievementDetails',
    'click #achievement_filter': 'hideAchievementDetails',
    'click .show-achievement-details': 'toggleAchievementDetails',
  },
})
export class AchievementView extends ZEPView {
  /** Opens the page. Without a category, the server chooses one. */
  openAchievementsPage(_tap?: unknown, category: string | false = ''): void {
    load(`load_achievements/${category || ''}`, (answer) => this.render(answer));
  }

  /** Loads another category. Returns whether it has been drawn. */
  async switchAchievementType(category: string): Promise<boolean> {
    let isShown = false;
    await this.ask(`load_achievements/${category}`, (answer) => {
      isShown = true;
      this.render(answer);
    });
    return isShown;
  }

  override render(answer: AchievementsAnswer): void {
    const achievements = parseAchievementData(answer);
    const { user_count, total } = answer;
    const groups = achievements.groups.map((group) => ({ ...group, tiles: group.tiles.map(tileVars) }));
    const vars = {
      progress: { user_count: numberIn(user_count), total: numberIn(total), percent: percentOf(user_count, total) },
      groups: groups.map((group, idx) => ({ ...group, idx })),
      feats: achievements.feats.map((tiles, index) => ({ idx: `feat_${index}`, tiles: tiles.map(featVars) })),
      is_empty: !groups.length && !achievements.feats.length,
    };
    $('#game_content').html(this.markup('profile_achievement_template', ['achievement', 'feats'], vars));
    this.setElement($('#achievement_page'));
    this.setupFilter(achievements);
    header().setTitle(this.getText('header.achievements'), true);
    enterContext(this, 'inline', 'achievement_view', {
      reopen: () => this.openAchievementsPage(undefined, achievements.current),
    });
  }

  /** Shows or hides the rewards of an achievement. */
  toggleAchievementDetails({ currentTarget }: ViewEvent): void {
    const isOpen = currentTarget.classList.contains('open');
    this.hideAchievementDetails();
    currentTarget.classList.toggle('open', !isOpen);
  }

  hideAchievementDetails(): void {
    this.$('.show-achievement-details').removeClass('open');
  }

  private setupFilter({ categories }: Achievements): void {
    if (!categories.length) return;
    showFilter({
      view_name: 'profile',
      filter_div: 'achievement_filter',
      filter_item_list: categories,
      callback: (category) => this.switchAchievementType(String(category)),
    });
  }
}

const featVars = (tile: AchievementTile): object => ({ ...tile, earned: isEarned(tile) });
const tileVars = (tile: AchievementTile): object => ({ ...featVars(tile), gains: rewardsOf(tile) });

const rewardsOf = ({ skl, cash, xp, ofr }: AchievementTile): Amount[] =>
  gainsOf(['skill', skl], ['coin', cash], ['other', xp, ZEPLanguage.fetch('header.xp')], ['favor', ofr]);
