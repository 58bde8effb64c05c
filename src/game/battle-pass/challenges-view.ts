import $ from 'jquery';
import { Router } from '../application';
import { inlineCard } from '../application/navigation/screens';
import { flagIn, listOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { BattlePassAnswer, Challenge } from './answers';

/** The list of challenges. Tapping one opens the screen where it can be completed. */
@view<BattlePassChallengesView>({
  events: { 'click .bp-challenge-title': 'goToChallengeDestination', 'click .bp-challenges-help': 'renderInfoModal' },
})
export class BattlePassChallengesView extends ZEPView {
  override render(pass: BattlePassAnswer): void {
    const maxStars = Number(this.framework.config('battle_pass_challenge_star_limit'));
    const vars = {
      ...pass,
      is_all_complete: flagIn(pass.is_all_complete),
      challenges: listOf(pass.challenge_data).map((challenge) => ({ ...challenge, ...starsOf(challenge, maxStars) })),
    };
    this.setElement($('#battle_pass_data'));
    this.$el.html(this.markup('battle_pass_challenges_template', 'battle_pass_challenges', vars));
  }

  goToChallengeDestination({ currentTarget }: ViewEvent): void {
    Router.redirectByBattlePassChallengeType(currentTarget.dataset.type ?? '');
  }

  renderInfoModal(): void {
    inlineCard().render('battle_pass_challenge_info_modal', {}, true);
  }
}

/** Returns a lit star for each completion, up to `maxStars`, or a single dark one if there is none. */
function starsOf({ num_x_completed }: Challenge, maxStars: number): object {
  const times = Number(num_x_completed) || 0;
  const count = Math.min(Math.max(times, 1), maxStars);
  return { stars: Array.from({ length: count }, () => ({ lit: times > 0 })), more: Math.max(0, times - maxStars) };
}
