/*
 * Draws the referrals into the clan screen and lets the player invite friends or collect a reward.
 * `render` builds the frame once, and `draw` fills its two parts, again after each collection. As
 * `draw` skips what an answer lacks, a short answer changes one part and leaves the other
 * standing.
 */
import $ from 'jquery';
import { inlineCard } from '../../application/navigation/screens';
import { faceOf, inviteFriends } from '../../shell';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Referral, ReferralPrize, ReferralReward, ReferralsAnswer } from './answers';

const TEXTS = ['squad', 'invite'] as const;

/** Lists the players who joined through the player's link, and the rewards for both. */
@view<ReferralsView>({
  events: { 'click #bb_invite_friends': 'inviteFriends', 'click #bb_collect_reward': 'collectReward' },
})
export class ReferralsView extends ZEPView {
  override render({ show_referral_banner, ...answer }: ReferralsAnswer): void {
    const vars = { banner: flagIn(show_referral_banner) && this.getImage('clan_fire') };
    // This replaces the content of `#clan_data`, so the container is looked up only afterwards.
    $('#clan_data').html(this.markup('referrals_template', TEXTS, vars));
    this.setElement($('#referrals_container'));
    // The empty list stands in when the answer has no `referrals`. Without it `draw` would skip
    // that part, and the player would see no hint.
    this.draw({ referrals: [], ...answer });
  }

  /** Draws the parts that the answer contains. */
  private draw({ referrals, rewards }: ReferralsAnswer): void {
    // Only undefined means "not in this answer". An empty list or '' is drawn, as a list without
    // friends.
    if (referrals !== undefined) {
      const friends = listOf(referrals).map(friendRecord);
      this.$('#referrals_progress_container').html(
        this.markup('referrals_progress_content_template', TEXTS, { friends }),
      );
    }
    if (!rewards) return;
    const groups = [
      { title: this.getText('invite.referrer'), prizes: listOf(rewards.referrer).map(prizeRecord) },
      { title: this.getText('invite.referree'), prizes: listOf(rewards.referree).map(prizeRecord) },
    ];
    // A group without prizes would be a bare title: with one prize for the referrer and `referree:
    // []`, one group is left.
    const vars = { groups: groups.filter(({ prizes }) => prizes.length) };
    this.$('#referrals_rewards_container').html(this.markup('referrals_rewards_content_template', TEXTS, vars));
  }

  inviteFriends(): void {
    inviteFriends(this, 'home');
  }

  collectReward(tap: ViewEvent): void {
    // Values from a dataset are strings, so tier 5 is sent as '5'.
    const { tier, referree } = tap.currentTarget.dataset;
    this.transact(tap, 'collect_referral_reward', {
      data: { type: '', tier, referree },
      draw: (answer) => {
        this.draw(answer);
        if (answer.collect_response) inlineCard().render('collect_referral_reward', answer.collect_response);
      },
      refresh: () => this.refreshFrom('load_referrals/', this.draw),
    });
  }
}

/**
 * Later spreads win: fields from `faceOf` replace those of the same name in the friend.
 */
const friendRecord = ({ profile_pic: src, rewards, ...friend }: Referral) => ({
  ...friend,
  ...faceOf({ name: friend.name, src }),
  rewards: listOf(rewards).map(rewardRecord),
});

/** Returns a reward for the template: collected, ready to be collected, or not earned yet. */
function rewardRecord({ has_collected, can_collect, ...reward }: ReferralReward): object {
  // Collected outranks collectable: with `has_collected: '1'` and `can_collect: 1` the reward is
  // over and not ready.
  const isOver = flagIn(has_collected);
  return { ...reward, is_over: isOver, is_ready: !isOver && flagIn(can_collect) };
}

/**
 * A prize may have a chest, an achievement or both. Missing names drop out, so a chest alone gives
 * ['Ring'].
 */
const prizeRecord = ({ chest, achievement }: ReferralPrize) => ({
  image: chest?.image,
  names: [chest?.name, achievement?.name].filter(Boolean),
});
