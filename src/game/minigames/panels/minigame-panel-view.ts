import { OrrinMobile, player } from '../../application';
import { now } from '../../application/formatting/clock';
import { inlineCard } from '../../application/navigation/screens';
import { BottomPanelView, chooseAmount, shareLink, showOfferRefusal, showRefusal } from '../../shell';
import type { BottomPanelOptions } from '../../shell/panels/bottom-panel-view';
import { isEmpty, listOf, numberIn, percentOf } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import { ammoIcon } from '../ammo';
import type { FriendsAnswer, ShotsBought, Tier } from '../answers';
import type { MinigameBasePlayView } from '../play/minigame-base-play-view';

/** Favor points for a single key, used when the store is opened without the server's tiers. */
const PRICE_PER_KEY = 3;

/** The panel with a game's store, or with the help from friends. */
@view<MiniGamePanelView>({
  events: {
    'click #minigame_buy_shots_action': 'buyTokens',
    'click #minigame_share_action': 'doShare',
    'click #minigame_share_link': 'shareLink',
  },
})
export class MiniGamePanelView extends BottomPanelView {
  private game!: MinigameBasePlayView;
  private tiers: Tier[] = [];
  /** Returns the position of the chosen tier, starting at 1. */
  private chosenTier = () => 1;

  override postInit(options: BottomPanelOptions & { game: MinigameBasePlayView }): void {
    super.postInit(options);
    this.game = options.game;
  }

  /** The game may have ended: every other tap would then be refused, too. */
  protected override closeRefused(msg?: string): void {
    super.closeRefused(msg);
    this.game.refreshOrLeave();
  }

  private get record() {
    return this.game.model.attributes;
  }

  // --- the store

  showStore(): void {
    this.loadContent(`do_minigame_store/${this.record.id}`, (items) => this.drawStore(listOf(items)), 'items');
  }

  /** Opens the store without the server's tiers. Keys then have a fixed price. */
  override render(): void {
    const settings: Partial<Record<string, { wager?: object; max_tokens?: number }>> =
      this.framework.config('minigame_settings');
    const length = settings[this.record.game_type]?.max_tokens ?? 1;
    const key = this.getText('minigame.key');
    const tierOf = (count: number) => ({
      payout: `${count} ${key}${count > 1 ? 's' : ''}`,
      cost: PRICE_PER_KEY * count,
    });
    this.drawStore(Array.from({ length }, (_, place) => tierOf(place + 1)));
  }

  async buyTokens(tap: ViewEvent): Promise<void> {
    const { game } = this;
    const { id } = this.record;
    const tier = this.chosenTier();
    const isPresent = this.trackPresence();
    const answer = await game.pay(tap, `do_minigame_buyshots/${id}/${tier}`, { suppress_load_fn: true });
    const isOpen = isPresent();
    // The result appears where the panel was.
    if (isOpen && answer !== undefined) this.close();
    const bought = handleAnswer(answer, isOpen, {
      expects: ({ response, minigame }) => response ?? minigame,
      draw: (_bought, { response }) => {
        if (response?.message) inlineCard().render('modal', { msg: response.message, type: 'calendar' });
      },
      refused: (msg, { response }) => {
        showPurchaseRefusal(response, msg);
        game.refreshOrLeave();
      },
      refresh: 'nothing', // `pay` has already reloaded the game.
    });
    if (bought) OrrinMobile.logAnalyticsEvent('minigame', { action: 'purchase', id, tier });
  }

  private drawStore(tiers: Tier[]): void {
    const { game_type } = this.record;
    const num_shots = numberIn(this.record.num_shots);
    const cards = game_type === 'high_roller';
    this.tiers = tiers;
    this.drawContent(
      this.markup('minigame_store_template', ['minigame', 'global'], { num_shots, cards, icon: ammoIcon(game_type) }),
    );
    this.chosenTier = chooseAmount(this.$('#key_purchase_qty_container'), {
      value: 1,
      min: 1,
      max: tiers.length,
      text: (place) => tiers[place - 1]?.payout ?? '',
      onChange: (place) => this.drawPrice(place),
      ids: { less: 'key_purchase_qty_neg', more: 'key_purchase_qty_plus' },
    });
    this.drawPrice(1);
  }

  private drawPrice(place: number): void {
    this.$('#minigame_price').text(numberIn(this.tiers[place - 1]?.cost).toLocaleString('en'));
  }

  // --- friends

  showFriends(): void {
    this.loadContent(`load_minigame_help_data/${this.record.id}`, (answer) => this.drawFriends(answer));
  }

  async doShare(tap: ViewEvent): Promise<void> {
    await this.transact(tap, `do_minigame_request_help/${this.record.id}`, {
      suppress_load_fn: true,
      // The response may only consist of a message.
      expects: 'response',
      draw: (response) => {
        this.close();
        if (response.msg) inlineCard().render('modal', { msg: response.msg, type: 'calendar' });
      },
      refused: (msg) => this.closeRefused(msg),
      refresh: 'nothing',
    });
  }

  shareLink(): void {
    const { id } = this.record;
    // Links without the time don't work.
    const path = `minigame/help_friend/${id}/${player().get('u_id')}/${now()}`;
    this.close();
    shareLink('minigame', path);
  }

  private drawFriends({ help }: FriendsAnswer): void {
    if (help && !isEmpty(help.helping)) this.game.model.applyUpdate({ friends_helping: help.helping });
    const { friends_helping, friends_required, game_name, game_type } = this.record;
    const [num, max] = [numberIn(friends_helping), numberIn(friends_required)];
    const vars = { num, max, game_name, cards: game_type === 'high_roller', done: percentOf(num, max) };
    this.drawContent(this.markup('minigame_friends_template', 'minigame', vars));
  }
}

/** Shows why a purchase was refused. Only the text of the message tells that the player lacks favor points. */
function showPurchaseRefusal(response: ShotsBought['response'], msg?: string): void {
  if (msg?.includes('Insufficient')) showOfferRefusal(response?.cost, msg);
  else showRefusal(msg);
}
