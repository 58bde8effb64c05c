import type { Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { gainsOf } from '../../../shell';
import type { Tapped } from '../../../views/purchases';
import { flagIn, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { RewardAmounts, WarRewards } from '../../answers';
import { acceptedResponse } from '../../family/accepted-response';
import { BaseWarsLobbyView } from '../../family/lobby/base-wars-lobby-view';

interface JoinHost {
  renderMsg(msg: string): void;
  refresh?(): void;
}

/** Lobby of the guild wars, with the rewards of the last one. */
@view<FactionWarsLobbyView>({
  events: {
    'click #faction_wars_join_now_button': 'joinNow',
    'click #faction_wars_leave_now_button': 'leaveWar',
    'click .bb_collect_faction_war_rewards': 'collectRewards',
    'click #faction_wars_view_results': 'tryToViewResults',
    'click #faction_wars_view_leaderboard': 'tryToViewLeaderboard',
  },
})
export class FactionWarsLobbyView extends BaseWarsLobbyView {
  protected readonly scene = 'war_chart';

  protected rewardsMarkup(vars: object): Markup {
    const ranks = this.ranks(this.lobby_data?.collect_data ?? {});
    return this.warMarkup('faction_wars_waiting_rewards_template', { ...vars, ranks });
  }

  protected moreMarkup(vars: object): Markup {
    const { is_enrolled, is_active } = this.lobby_data?.current_data ?? {};
    const can_leave = flagIn(is_enrolled) && !flagIn(is_active);
    return this.warMarkup('faction_wars_lobby_more_template', { ...vars, can_leave });
  }

  // --- joining and leaving

  joinNow(tap: ViewEvent): void {
    this.joinWar(tap);
  }

  /** Enrolls the whole guild. Other screens pass a host that shows a refusal and refreshes itself. */
  async joinWar(tap?: Tapped, host: JoinHost = this.parent): Promise<void> {
    const hasJoined = await this.transact(tap, 'do_join_faction_war/', {
      can_queue: false,
      expects: acceptedResponse,
      refused: (msg = this.getText('faction_wars.unable_to_join')) => host.renderMsg(msg),
      refresh: () => (host.refresh ? host.refresh() : this.refresh()),
    });
    if (!hasJoined) return;
    this.notify('joined_war');
    OrrinMobile.logAnalyticsEvent('war', { action: 'signup' });
    await OrrinMobile.qResetActionCount('faction_wars_attack');
    await OrrinMobile.qResetActionCount('faction_wars_heal');
  }

  async leaveWar(tap: ViewEvent): Promise<void> {
    const hasLeft = await this.transact(tap, 'do_leave_faction_war/', {
      can_queue: false,
      expects: ({ txn }) => flagIn(txn),
      refused: (msg = this.getText('faction_wars.unable_to_leave')) => this.notify('render_msg', msg),
      refresh: () => this.refresh(),
    });
    if (hasLeft) this.notify('left_war');
  }

  // --- rewards

  protected getCollectRewardResponse(collected: WarRewards): Markup {
    const { division } = collected;
    const textOf = (key: 'overall' | 'division' | 'coins') => this.getText(`faction_war_collect.${key}`);
    const part = (name: string, { rank, offer, xp, cash }: RewardAmounts = {}) => ({
      name,
      rank,
      gains:
        numberIn(cash) > 0 ? gainsOf(['favor', offer, 'FP'], ['other', xp, 'XP'], ['coin', cash, textOf('coins')]) : [],
    });
    const parts = [part(textOf('overall'), collected), part(`${textOf('division')} ${division?.name}`, division)];
    const vars = { parts: parts.filter(({ gains }) => gains.length) };
    return this.markup('faction_wars_reward_collect_template', 'faction_war_collect', vars);
  }

  protected logUserCollect(): void {
    OrrinMobile.logAnalyticsEvent('war', { action: 'collect' });
  }

  private ranks({ rank, division }: Partial<WarRewards>): string[] {
    const textOf = (key: 'your_rank_is' | 'division' | 'rank' | 'overall_rank') => this.getText(`faction_wars.${key}`);
    const [overall, own] = [numberIn(rank), numberIn(division?.rank)];
    if (!overall && !own) return [];
    if (!overall || !own) return [`${textOf('your_rank_is')} ${overall || own}!`];
    return [`${textOf('division')} ${division?.name} ${textOf('rank')} ${own}`, `${textOf('overall_rank')} ${overall}`];
  }
}
