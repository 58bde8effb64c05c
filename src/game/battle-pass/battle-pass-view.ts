import $ from 'jquery';
import { enterContext, load } from '../application';
import { header, inlineCard, screen } from '../application/navigation/screens';
import { showLinkRewards } from '../cards/rewards/link-rewards';
import { flagIn, isEmpty } from '../views/server-values';
import { view, ZEPView } from '../views/zep-view';
import type { BattlePassAnswer, SeasonInfo } from './answers';
import { seasonIn, seasonLook } from './tiers';

const rewards = screen('battle_pass_rewards_view', 'BattlePassRewardsView');
const challenges = screen('battle_pass_challenges_view', 'BattlePassChallengesView');

const TABS = { rewards: 'battle_pass_rewards_view', challenges: 'battle_pass_challenges_view' } as const;
type Tab = keyof typeof TABS;

/** A season of rewards, reached by challenges: its head, and a tab for each. */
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

  /** With the campaign whose rewards are to be had there. */
  showRewards(data?: object): void {
    const options = data && 'campaign_id' in data ? { data } : {};
    load('get_battle_pass_reward_data', (_, pass) => this.loadRewards(pass), { ...options, expects: seasonIn });
  }

  showChallenges(): void {
    load('get_battle_pass_challenge_data', (_, pass) => this.loadChallenges(pass), { expects: seasonIn });
  }

  loadRewards(answer: BattlePassAnswer): void {
    this.open('rewards', answer, () => rewards().render(answer));
  }

  loadChallenges(answer: BattlePassAnswer): void {
    this.open('challenges', answer, () => challenges().render(answer));
  }

  /** For an answer that was lost or refused: only the server knows how far the player is. */
  recount(): void {
    this.refreshFrom('get_battle_pass_reward_data', (_, pass) => this.loadRewards(pass), seasonIn);
  }

  /** The head only. */
  override render(tab: Tab, pass: BattlePassAnswer): void {
    const { info_modal, header_banner_url: banner } = pass;
    if (!isEmpty(info_modal)) this.info = { ...info_modal, banner };
    const vars = {
      ...seasonLook(pass),
      is_active: flagIn(pass.is_active),
      tabs: (['rewards', 'challenges'] as const).map((key) => ({
        key,
        name: this.getText(`battle_pass.${key}`),
        chosen: key === tab,
      })),
    };
    const page = $(this.markup('battle_pass_template', 'battle_pass', vars));
    // A notice that lies over the page stays.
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

  private open(tab: Tab, pass: BattlePassAnswer, drawTab: () => void): void {
    header().setTitle(this.getText('battle_pass.title'));
    this.render(tab, pass);
    drawTab();
    enterContext(this, 'inline', TABS[tab]);
    // Both tabs are one step of the way back.
    const contexts = this.framework.fetchObject('context') || undefined;
    for (const context of Object.values(TABS)) contexts?.deleteContext(context);
    if (flagIn(pass.show_info_modal)) this.renderInfoModal();
    showLinkRewards({ campaign_rewards: pass.campaign_rewards });
  }
}
