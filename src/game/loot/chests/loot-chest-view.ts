import $ from 'jquery';
import { enterContext } from '../../application/navigation/opening';
import { header, inlineCard, loot } from '../../application/navigation/screens';
import { loadInto, showOfferRefusal } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { flagIn, isEmpty, listOf, numberIn } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Chest, ChestList, OpenedChest } from './answers';
import { type ChestCard, levelVars, openedChestIn, toastTextOf, upgradedChestIn } from './treasures';

/** The player's loot chests, and the history of opened ones. */
@view<LootChestView>({
  events: {
    'click .open-chest': 'openChest',
    'click .upgrade-chest': 'upgradeChest',
    'click .show-chest-rewards': 'showRewardsPopup',
    'click .close-rewards-popup': 'closeRewardsPopup',
    'click .lc-history-content-title': 'showContents',
    'click #bb_go_daily_quests': 'goToDailyQuests',
  },
})
export class LootChestView extends ZEPView {
  private chests: Chest[] = [];
  private history: OpenedChest[] = [];

  override render(): void {
    this.setElement($('#loot_content_container'));
    loadInto(loot(), '#loot_content_container', 'view_loot_chest_list', (answer) => this.draw(answer));
  }

  /** Loads the list again, even behind a card. Ignores answers with neither a list nor a count. */
  refresh(): void {
    const hasList = ({ chests, total_count }: ChestList) => (chests ?? total_count) !== undefined;
    this.refreshFrom('view_loot_chest_list', (_, answer) => this.draw(answer), hasList);
  }

  /** Opens a chest. The header doesn't show the new values before the player has revealed the treasures. */
  async openChest(tap: ViewEvent): Promise<void> {
    const isPresent = this.trackPresence();
    const id = this.chestOf(tap)?.crate.data._id;
    const answer = await this.buy(tap, () => {
      header().pauseUpdates();
      return sendPurchase(`open_loot_chest/${id}`);
    });
    // `buy` returns undefined while another purchase is running.
    if (answer === undefined) return;
    const chest = handleAnswer(answer, isPresent(), {
      expects: openedChestIn,
      draw: showChest,
      toast: toastTextOf,
      refresh: 'nothing', // The list is refreshed below in any case.
    });
    if (!chest?.treasures || !isPresent()) header().resumeUpdates();
    this.refresh();
  }

  async upgradeChest(tap: ViewEvent): Promise<void> {
    const { crate, up_cost } = this.chestOf(tap) ?? {};
    await this.transact(tap, `upgrade_loot_chest/${crate?.data._id}`, {
      expects: (answer) => upgradedChestIn(answer, up_cost),
      draw: showChest,
      toast: toastTextOf,
      refused: (msg) => showOfferRefusal(up_cost, msg),
      refresh: 'nothing', // The list is refreshed below in any case.
    });
    this.refresh();
  }

  showRewardsPopup(tap: ViewEvent): void {
    const wasOpen = this.$('.close-rewards-popup').length > 0;
    this.closeRewardsPopup();
    const rewards = listOf(this.chestOf(tap)?.rewards);
    if (!wasOpen) $(tap.currentTarget).after(this.markup('loot_chest_rewards_template', 'loot_chest', { rewards }));
  }

  closeRewardsPopup(): void {
    this.$('.close-rewards-popup').remove();
  }

  showContents(tap: ViewEvent): void {
    const chest = this.history[$(tap.currentTarget).closest('li').index()];
    if (!chest) return;
    inlineCard().render('loot_chest_history', chest);
    enterContext(inlineCard(), 'modal', 'loot_chest_history_view');
  }

  goToDailyQuests(): void {
    loot().renderDailyGoals();
  }

  private draw({ chests, total_count, time_to_next_day, chest_history }: ChestList): void {
    const entries = Object.entries(chests ?? {}).filter(([, chest]) => isComplete(chest));
    this.chests = entries.map(([, chest]) => chest);
    this.history = listOf(chest_history);
    const total = isEmpty(total_count) ? undefined : numberIn(total_count);
    // The badge must not count chests while the page says that there are none.
    const count = entries.length ? total : 0;
    const vars = {
      total: count,
      chests: entries.map(([key, chest]) => chestVars(chest, key.includes('_up'))),
      history: this.history.map((chest) => ({ ...chest, ...levelVars(chest.level, chest.is_upgradeable) })),
    };
    const isFolded = this.$('.chest-history:not([open])').length > 0;
    this.$el.html(this.markup('loot_chest_list_template', 'loot_chest', vars));
    this.$('.chest-history').prop('open', !isFolded);
    if (time_to_next_day !== undefined) loot().initTimers({ time_to_next_day });
    if (count !== undefined) loot().showChestCount(count);
  }

  private chestOf({ currentTarget }: ViewEvent): Chest | undefined {
    return this.chests[$(currentTarget).closest('li').index()];
  }
}

const isComplete = (chest: Chest | null): boolean =>
  Boolean(chest?.image && chest.crate?.data && listOf(chest.rewards).length);

function showChest(chest: ChestCard): void {
  if (chest.crate) {
    inlineCard().render('crate_purchase_response', chest.crate);
    return;
  }
  inlineCard().render('open_loot_chest', chest);
  enterContext(inlineCard(), 'modal', chest.cost === undefined ? 'open_loot_chest_view' : 'upgrade_loot_chest_view');
}

const chestVars = ({ image, name, count, up_cost, is_upgradeable }: Chest, isUpgraded: boolean): object => ({
  image,
  name,
  count,
  price: !isUpgraded && flagIn(is_upgradeable) && up_cost,
  ...levelVars(isUpgraded ? 2 : 1, is_upgradeable),
});
