import { OrrinMobile } from '../../application';
import { screen } from '../../application/navigation/screens';
import { flagIn } from '../../views/server-values';
import { closeIfLost, handleAnswer } from '../../views/transactions';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { MoveResponse, Tier } from '../answers';
import type { GameView } from '../play/game-view';
import { outcomeOf } from './outcome';

const store = screen('minigame_modal_view_shooter', 'MinigameModalView');

/** An offer of the shooter's store. The result of a purchase appears below it. */
@view<MinigameStoreItemView>({
  tagName: 'li',
  events: { 'click .buy-shots-action': 'buyShots', 'click .response-close': 'closeResponse' },
})
export class MinigameStoreItemView extends ZEPView {
  private game!: GameView;
  private tier!: Tier;

  postInit({ game, tier }: { game: GameView; tier: Tier }): void {
    this.game = game;
    this.tier = tier;
  }

  override render(): void {
    const vars = { ...this.tier, icon: ammoIcon(this.game.model.attributes.game_type) };
    this.$el.html(this.markup('mini_game_store_item_template', ['minigame', 'global'], vars));
  }

  async buyShots(tap: ViewEvent): Promise<void> {
    const { id } = this.game.model.attributes;
    const { tier } = this.tier;
    const isPresent = this.trackPresence();
    const refresh = closeIfLost(this, () => store().closeModal());
    const answer = await this.game.pay(tap, `do_minigame_buyshots/${id}/${tier}`, { suppress_load_fn: true });
    const bought = handleAnswer(answer, isPresent(), {
      expects: ({ response }) => flagIn(response?.txn),
      draw: (_isBought, { response }) => this.renderResponse(response),
      refused: (message = this.getText('panel.refused')) => this.renderResponse({ txn: false, message }),
      refresh, // Closes the store after a lost answer. `pay` reloads the game.
    });
    if (bought) OrrinMobile.logAnalyticsEvent('minigame', { action: 'purchase', id, tier });
  }

  closeResponse(): void {
    this.$('.store-response').addClass('hide');
  }

  private renderResponse(response?: MoveResponse): void {
    const { box } = outcomeOf({ response });
    if (!box) return;
    const markup = this.markup('mini_game_play_response_shooter_template', 'minigame', box);
    this.$('.store-response').html(markup).removeClass('hide');
  }
}
