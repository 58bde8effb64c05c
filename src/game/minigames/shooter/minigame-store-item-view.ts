import { OrrinMobile } from '../../application';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { ShotsBought, Tier } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { outcomeOf } from './outcome';

/** So many shots for so many favor points. What came of buying them stands below. */
@view<MinigameStoreItemView>({
  tagName: 'li',
  events: { 'click .buy-shots-action': 'buyShots', 'click .response-close': 'closeResponse' },
})
export class MinigameStoreItemView extends ZEPView<MinigameModel> {
  private tier!: Tier;

  postInit({ game, tier }: { game: MinigameModel; tier: Tier }): void {
    this.model = game;
    this.tier = tier;
  }

  override render(): void {
    const vars = { ...this.tier, icon: ammoIcon(this.model.attributes.game_type) };
    this.$el.html(this.markup('mini_game_store_item_template', ['minigame', 'global'], vars));
  }

  async buyShots(tap: ViewEvent): Promise<void> {
    const { id } = this.model.attributes;
    const { tier } = this.tier;
    await this.trade(tap, `do_minigame_buyshots/${id}/${tier}`, {
      suppress_load_fn: true,
      draw: (answer) => {
        OrrinMobile.logAnalyticsEvent('minigame', { action: 'purchase', id, tier });
        this.renderResponse(answer);
      },
      refused: (message = this.getText('panel.refused'), { minigame }) =>
        this.renderResponse({ minigame, response: { txn: false, message } }),
      renew: () => this.askAgain(`load_minigame/${id}`, ({ minigame }) => this.model.follow(minigame ?? {})),
    });
  }

  closeResponse(): void {
    this.$('.store-response').addClass('hide');
  }

  private renderResponse(answer: ShotsBought): void {
    // The board behind the store shows the new stock.
    this.model.follow(answer.minigame ?? {});
    const { box } = outcomeOf({ response: answer.response });
    if (!box) return;
    const markup = this.markup('mini_game_play_response_shooter_template', 'minigame', box);
    this.$('.store-response').html(markup).removeClass('hide');
  }
}
