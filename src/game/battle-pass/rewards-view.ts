import $ from 'jquery';
import { OrrinMobile } from '../application';
import { battlePass, inlineCard } from '../application/navigation/screens';
import { ZEPLanguage } from '../plugins';
import { namesOf, openPanel, type PurchaseResponse, showResult } from '../shell';
import { messageIn } from '../views/refusals';
import { flagIn, isEmpty, listOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { BattlePassAnswer, CollectAnswer } from './answers';
import { hasSeason, tierToShow, tierVars } from './tiers';

const TIER_LIST = '#battle_pass_rewards_container';

/** The list of tiers, with premium rewards on the left and regular ones on the right. */
@view<BattlePassRewardsView>({
  events: {
    'click .bp-previous-tier': 'toggleProgressToolTip',
    'click .next-tier': 'unlockNextTier',
    'click .bp-reward-collect': 'collectTierReward',
    'click .bp-reward-info': 'getRewardInfoSlideUp',
  },
})
export class BattlePassRewardsView extends ZEPView {
  private pass?: BattlePassAnswer;
  /** The progress that was drawn last. The path only grows with an animation if this has changed. */
  private lastProgress = '';

  override render(pass: BattlePassAnswer): void {
    this.draw(pass);
    const target_id = `#battle_pass_row_tier_${tierToShow(pass)}`;
    OrrinMobile.scrollTo({ scroll_id: TIER_LIST, target_id });
  }

  toggleProgressToolTip({ currentTarget }: ViewEvent): void {
    $(currentTarget).closest('li').find('.bp-progress').toggleClass('hide');
  }

  unlockNextTier(): void {
    if (!this.pass) return;
    const { curr_tier, num_tiers, curr_xp_to_tier, total_xp_to_tier, needed_xp_to_tier, unlock_tier_fp_cost } =
      this.pass;
    const next_tier = Number(curr_tier) < Number(num_tiers) && Number(curr_tier) + 1;
    const step = { curr_tier, next_tier, curr_xp_to_tier, total_xp_to_tier, needed_xp_to_tier, unlock_tier_fp_cost };
    inlineCard().render('battle_pass_unlock_next_tier', step, true);
  }

  collectTierReward(tap: ViewEvent): void {
    const { tier, premium } = tap.currentTarget.dataset;
    this.transact(tap, `collect_battle_pass_tier/${tier}/${premium}`, {
      // Unused fields may be empty instead of missing. An answer with only the new tiers is also a success.
      expects: ({ collected_tier, crate_payout_result, ...answer }) =>
        [crate_payout_result, collected_tier, !messageIn(answer) && answer.tiers].find((part) => !isEmpty(part)),
      draw: (_, answer) => {
        const { collected_tier, crate_payout_result, tiers } = answer;
        if (listOf(tiers).length) this.redraw(answer);
        else this.refresh();
        if (!isEmpty(crate_payout_result)) inlineCard().render('crate_purchase_response', crate_payout_result);
        else if (collected_tier) showResult(panelResponseOf(collected_tier));
      },
      toast(_, { collected_tier, crate_payout_result }) {
        const title = collected_tier?.title ?? namesOf(crate_payout_result?.payout);
        return title && earnedMessage(title);
      },
      refresh: () => this.refresh(),
    });
  }

  getRewardInfoSlideUp({ currentTarget: { dataset } }: ViewEvent): void {
    const { title = '', info = '' } = dataset;
    openPanel('battlepass_panel_view', 'BattlepassPanelView', (panel) => panel.render({ title, info }));
  }

  /** Loads the tiers again after a lost answer or a refusal. A new season may have begun. */
  private refresh(): void {
    const show = (_: unknown, pass: BattlePassAnswer) => {
      if (Number(pass.curr_tier) === Number(this.pass?.curr_tier)) this.redraw(pass);
      else battlePass().loadRewards(pass);
    };
    this.refreshFrom('get_battle_pass_reward_data', show, hasSeason);
  }

  /** Draws the tiers again without scrolling, since the player may want to collect more. */
  private redraw(answer: CollectAnswer): void {
    const position = $(TIER_LIST).scrollTop() ?? 0;
    this.draw({ ...this.pass, ...answer } as BattlePassAnswer);
    $(TIER_LIST).scrollTop(position);
  }
  private draw(pass: BattlePassAnswer): void {
    const { curr_tier, curr_xp_to_tier } = pass;
    const progress = `${curr_tier}/${curr_xp_to_tier}`;
    const growing = progress !== this.lastProgress && !OrrinMobile.shouldDisableAnimations();
    this.pass = pass;
    this.lastProgress = progress;
    const rows = listOf(pass.tiers).map((tier) => tierVars(tier, pass));
    const vars = { ...pass, is_premium: flagIn(pass.is_premium), growing, rows };
    this.setElement($('#battle_pass_data'));
    this.$el.html(this.markup('battle_pass_rewards_template', ['battle_pass', 'battle_pass_reward_card'], vars));
  }
}

type Collected = NonNullable<CollectAnswer['collected_tier']>;

const earnedMessage = (title: string): string => `${ZEPLanguage.fetch('battle_pass.you_have_earned')} ${title}!`;

function panelResponseOf(collected: Collected): PurchaseResponse {
  const side = flagIn(collected.is_premium) ? 'premium' : 'regular';
  const images = listOf(collected.images);
  return {
    txn: true,
    msg: earnedMessage(collected.title),
    success_color: `bp-${side}`,
    image_class: `bp-border ${side}`,
    ...(images.length > 1 ? { images } : { image: images[0] }),
    should_arm: flagIn(collected.is_inv_item),
    item_stats: collected,
  };
}
