import $ from 'jquery';
import { addLayer } from '../../application';
import { itemTile, loadInto } from '../../shell';
import { isEmpty, listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Minigame, Payout, RulesAnswer } from '../answers';
import { chaptersOf, gainsOfPayout, payoutRows } from './payouts';

type Section = 'rewards' | 'how_to';

/** Indexes of the card game's payout lists, from the smallest wager to the largest. */
const WAGERS = [2, 1, 0] as const;

/** The rewards and the help of a game. It covers the game but not its header. */
@view<MiniGameNewModalView>({
  events: {
    'click .bb_close_modal': 'close',
    'click .show-rewards': 'rewardsView',
    'click .show-help': 'helpView',
    'change #bb_minigame_card_payout_select': 'updateRewards',
  },
})
export class MiniGameNewModalView extends ZEPView {
  private payouts: Payout[][] = [];

  override render({ id, game_type }: Minigame, section: Section): void {
    $('#minigame_modal_container').remove();
    this.setElement($(this.markup('minigame_modal_template', 'minigame')).appendTo('#minigame_overlay'));
    addLayer(this);
    this.selectSection(section);
    loadInto(this, '#minigame_modal_content', `do_minigame_payoutlist_help/${id}`, (answer) =>
      this.renderModal(answer, game_type === 'high_roller'),
    );
  }

  close(): void {
    this.$el.remove();
  }

  rewardsView(): void {
    this.selectSection('rewards');
  }

  helpView(): void {
    this.selectSection('how_to');
  }

  updateRewards({ currentTarget }: ViewEvent): void {
    this.drawPayouts(Number($(currentTarget).val()));
  }

  private renderModal(answer: RulesAnswer, cards: boolean): void {
    const lists = listOf(answer.single_payout as Payout[][]);
    this.payouts = cards ? lists.map(listOf) : [lists as unknown as Payout[]];
    const { help, clear_payout, single_payout_title } = answer;
    const header_src = cards ? this.getImage('highroller_header') : answer.header_src;
    const wagers = WAGERS.map((place) => ({ place, text: this.getText(`minigame.wager_${place}`) }));
    const vars = {
      header_src,
      bonus: !isEmpty(clear_payout) && { items: listOf(clear_payout?.items).map(bonusOf) },
      has_payouts: lists.length > 0,
      single_payout_title,
      wagers: cards && wagers,
      chapters: chaptersOf(help, help?.intro_2),
    };
    this.$('#minigame_modal_content').html(this.markup('mini_game_modal_rewards_help_template', 'minigame', vars));
    this.drawPayouts(cards ? WAGERS[0] : 0);
  }

  private drawPayouts(place: number): void {
    const vars = { rows: payoutRows(this.payouts[place]) };
    this.$('#single_payout_body').html(this.markup('minigame_reward_modal_contents_template', 'minigame', vars));
  }

  /** Shows one of the two sections. Both are in the page, so switching needs no request. */
  private selectSection(section: Section): void {
    this.$('.show-rewards').toggleClass('chosen', section === 'rewards');
    this.$('.show-help').toggleClass('chosen', section === 'how_to');
    this.$('#minigame_modal_content').attr('data-section', section).scrollTop(0);
  }
}

type Bonus = NonNullable<NonNullable<RulesAnswer['clear_payout']>['items']>[number];
const bonusOf = ({ src, name, atk: att, def, cash, xp }: Bonus) => ({
  ...itemTile({ src, name, att, def }),
  gains: gainsOfPayout({ cash, xp }),
});
