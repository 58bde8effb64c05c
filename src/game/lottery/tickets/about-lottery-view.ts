import $ from 'jquery';
import { askInBackground } from '../../views/requests';
import { type ViewEvent, view } from '../../views/zep-view';
import { LotteryModalView } from '../lottery-modal-view';

const STEPS = ['step_1', 'step_2', 'step_3'] as const;
const RULES = ['rule_1', 'rule_2', 'rule_3', 'rule_4', 'rule_5', 'rule_6', 'rule_7'] as const;

/** How to play, and what can be won. */
@view<AboutLotteryView>({ events: { 'click .about-prize-tab': 'toggleAboutPrizeTab' } })
export class AboutLotteryView extends LotteryModalView {
  override render(): void {
    // The server wants to know; the texts are the game's own.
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
