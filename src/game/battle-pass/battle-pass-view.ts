import $ from 'jquery';
import { enterContext, load } from '../application';
import { header, inlineCard, screen } from '../application/navigation/screens';
import { showLinkRewards } from '../cards/rewards/link-rewards';
import { flagIn, isEmpty } from '../views/server-values';
import { view, ZEPView } from '../views/zep-view';
import type { BattlePassAnswer, SeasonInfo } from './answers';
import { hasSeason, seasonVars } from './tiers';

const rewards = screen('battle_pass_rewards_view', 'BattlePassRewardsView');
const challenges = screen('battle_pass_challenges_view', 'BattlePassChallengesView');

const TABS = { rewards: 'battle_pass_rewards_view', challenges: 'battle_pass_challenges_view' } as const;
type Tab = keyof typeof TABS;

/** The battle pass: a header with the season's progress, and tabs for rewards and challenges. */
@view<BattlePassView>({
  events: {
    'click #bp_back': 'goBack',
    'click .bp-header-desc': 'renderInfoModal',
    'click #bb_show_rewards': 'showRewards',
    'click #bb_show_challenges': 'showChallenges',
  },
})
export class BattlePassView extends ZEPView {
  private info?: SeasonInfo & { banner: string };

  /** `data` may contain the `campaign_id` of a link that gives the player a reward. */
  showRewards(data?: object): void {
    const options = data && 'campaign_id' in data ? { data } : {};
    load('get_battle_pass_reward_data', (_, pass) => this.loadRewards(pass), { ...options, expects: hasSeason });
  }

  showChallenges(): void {
    load('get_battle_pass_challenge_data', (_, pass) => this.loadChallenges(pass), { expects: hasSeason });
  }

  loadRewards(answer: BattlePassAnswer): void {
    this.openTab('rewards', answer, () => rewards().render(answer));
  }

  loadChallenges(answer: BattlePassAnswer): void {
    this.openTab('challenges', answer, () => challenges().render(answer));
  }

  /** Loads the player's progress again, after a lost answer for example. */
  refresh(): void {
    this.refreshFrom('get_battle_pass_reward_data', (_, pass) => this.loadRewards(pass), hasSeason);
  }

  /** Draws only the header and the tabs. */
  override render(tab: Tab, pass: BattlePassAnswer): void {
    const { info_modal, header_banner_url: banner } = pass;
    if (!isEmpty(info_modal)) this.info = { ...info_modal, banner };
    const vars = {
      ...seasonVars(pass),
      is_active: flagIn(pass.is_active),
      tabs: (['rewards', 'challenges'] as const).map((key) => ({
        key,
        name: this.getText(`battle_pass.${key}`),
        chosen: key === tab,
      })),
    };
    const page = $(this.markup('battle_pass_template', 'battle_pass', vars));
    // Replace only this page, so that a notice over it stays open.
    if (this.el.isConnected) this.$el.replaceWith(page);
    else $('#game_content').empty().append(page);
    this.setElement(page);
  }

  renderInfoModal(): void {
    if (this.info) inlineCard().render('battle_pass_info_modal', this.info, true);
  }

  goBack(): void {
    header().backButton();
  }

  private openTab(tab: Tab, pass: BattlePassAnswer, drawTab: () => void): void {
    header().setTitle(this.getText('battle_pass.title'));
    this.render(tab, pass);
    drawTab();
    enterContext(this, 'inline', TABS[tab]);
    // Keep neither tab in the history: one step back leaves the battle pass.
    const contexts = this.framework.fetchObject('context') || undefined;
    for (const context of Object.values(TABS)) contexts?.deleteContext(context);
    if (flagIn(pass.show_info_modal)) this.renderInfoModal();
    showLinkRewards({ campaign_rewards: pass.campaign_rewards });
  }
}
