import $ from 'jquery';
import { askInBackground } from '../../views/requests';
import { type ViewEvent, view } from '../../views/zep-view';
import { LotteryModalView } from '../lottery-modal-view';

const STEPS = ['step_1', 'step_2', 'step_3'] as const;
const RULES = ['rule_1', 'rule_2', 'rule_3', 'rule_4', 'rule_5', 'rule_6', 'rule_7'] as const;

/** The card with the rules and the prizes. */
@view<AboutLotteryView>({ events: { 'click .about-prize-tab': 'toggleAboutPrizeTab' } })
export class AboutLotteryView extends LotteryModalView {
  override render(): void {
    // This only tells the server that the player has opened the card. The answer isn't used.
    askInBackground('load_lottery_prize_breakdown');
    const vars = {
      steps: STEPS.map((step) => this.getText(`lottery.${step}`)),
      rules: RULES.map((rule) => this.getText(`lottery.${rule}`)),
      is_ios: this.framework.currentTarget() === 'ios',
    };
    this.open(this.getText('lottery.lottery_about'), this.markup('about_lottery_template', 'lottery', vars));
  }

  toggleAboutPrizeTab({ currentTarget }: ViewEvent): void {
    this.$('.about-prize-tab').removeClass('chosen');
    $(currentTarget).addClass('chosen');
    const isAbout = currentTarget.id === 'about-tab';
    this.$('#lottery_about').toggleClass('hide', !isAbout);
    this.$('#lottery_prizes').toggleClass('hide', isAbout);
  }
}
