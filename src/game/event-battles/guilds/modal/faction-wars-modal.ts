import { loadInto, showFilter } from '../../../shell';
import { listOf } from '../../../views/server-values';
import { BaseWarsModal, type Pages } from '../../family/modal/base-wars-modal';
import { rewardTiersOf } from '../../family/modal/tiers';
import { type Board, boardOptions, pathOf } from '../boards';
import type { HealReport } from '../events';
import { HELP, INFO } from './help';

const DEFAULT_BOARD: Board = 'division_0';

export class FactionWarsModal extends BaseWarsModal {
  protected readonly info = INFO;
  protected readonly help = HELP;

  protected override pages(): Pages {
    return {
      ...super.pages(),
      tokens_purchased: (msg: string) =>
        this.openCard(this.warMarkup('faction_wars_tokens_purchased_template', { msg })),
      faction_healed: (healed: HealReport) =>
        this.openCard(this.warMarkup('faction_wars_healed_faction_template', healed)),
    };
  }

  protected renderRewards(): void {
    this.openPage('rewards', this.warMarkup('faction_wars_modal_rewards_template'));
    showFilter({
      view_name: 'faction_wars_modal',
      filter_div: 'faction_wars_rewards_filter_container',
      filter_item_list: boardOptions(DEFAULT_BOARD),
      callback: (board) => this.renderFilter(board),
    });
    this.renderFilter(DEFAULT_BOARD);
  }

  private renderFilter(board: unknown): void {
    const list = '#faction_wars_rewards_content';
    loadInto(this, list, `get_faction_war_rewards/${pathOf(board)}`, ({ rewards }) => {
      const [type] = String(board).split('_');
      const vars = { type, tiers: listOf(rewards).length > 0 && rewardTiersOf(rewards) };
      this.$(list).html(this.warMarkup('faction_wars_rewards_template', vars));
    });
  }
}
