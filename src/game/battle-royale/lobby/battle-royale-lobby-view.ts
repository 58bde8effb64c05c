import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { battleRoyale, header } from '../../application/navigation/screens';
import { showCountdown } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, isEmpty, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { JoinAnswer, LobbyData, LobbyPoll } from '../answers';
import { achievementsIn, nextThree } from './achievements';
import { BuyIn } from './buy-in';
import { LobbyPagesView } from './lobby-pages-view';
import { MatchCall } from './match-call';

export type LobbyPage = 'leaderboard' | 'achievements' | 'info' | 'rewards';

/** Ships on the water, however many players sail. */
const SHIPS = 12;

/** Where players wait for the next match. Who has joined is called from here, wherever they are by then. */
@view<BattleRoyaleLobbyView>({
  events: {
    'click #br_join_lobby': 'joinLobby',
    'click #br_view_leaderboard': 'renderLobbyLeaderboard',
    'click #br_view_rewards': 'renderLobbyRewards',
    'click #br_view_achievements': 'renderLobbyAchievements',
    'click #br_view_event_info': 'renderEventInfo',
  },
})
export class BattleRoyaleLobbyView extends LobbyPagesView {
  lobby_id = '';
  private readonly call = new MatchCall((poll) => this.showRoster(poll));

  override render(data: LobbyData | undefined, page: LobbyPage | null = null): void {
    if (data?.is_active_lobby === undefined) throw new Error('BattleRoyaleLobbyView::render invalid json data');
    this.take(data);
    if (page) this.renderPage(page, data);
    else this.renderLobby(data);
    if (flagIn(data.is_active_lobby) && flagIn(data.joined_lobby)) this.startLobbyPolling();
    else this.call.end();
  }

  private take(data: LobbyData): void {
    const { all_xp_payouts_by_rank: payouts, stamina_join_cost, default_stamina_buy_in } = data;
    const id = String(data.lobby_id ?? '');
    const chosen = id === this.lobby_id ? this.buyIn?.amount : undefined;
    this.lobby_id = id;
    this.ranked_rewards = isEmpty(data.ranked_rewards) ? false : data.ranked_rewards;
    this.achievement_data = isEmpty(data.achievement_data) ? false : achievementsIn(listOf(data.achievement_data));
    // Who hasn't joined may have "paid" 0.
    const paid = flagIn(data.joined_lobby) || numberIn(stamina_join_cost) ? stamina_join_cost : undefined;
    this.buyIn = isEmpty(payouts) ? undefined : new BuyIn(payouts, paid, chosen, default_stamina_buy_in);
  }

  /** One that doesn't come would leave the player in a match that is over. */
  private async renderPage(page: LobbyPage, data: LobbyData): Promise<void> {
    const [before] = $('#game_content').children();
    if (page === 'leaderboard') await this.renderLobbyLeaderboard();
    else if (page === 'achievements') this.renderLobbyAchievements();
    else if (page === 'rewards') await this.renderLobbyRewards();
    else if (page === 'info') this.renderEventInfo();
    else {
      const reason = 'BattleRoyaleLobbyView::render tried to override the page render with unknown page key: ';
      this.framework.log(reason + page);
    }
    if (before?.isConnected) this.renderLobby(data);
  }

  // --- the lobby

  private renderLobby(data: LobbyData): void {
    const isActive = flagIn(data.is_active_lobby);
    const isJoined = flagIn(data.joined_lobby);
    const isPaid = data.lobby_join_purchase_type === 'fp';
    const isMain = isPaid ? numberIn(Number(data.is_main_event)) === 1 : flagIn(data.is_main_event);
    const hasExperience = flagIn(data.has_xp_payout);
    const fee = isPaid && numberIn(data.fp_join_cost);
    const [headline, ...descriptions] = listOf(data.descriptions);
    const next = this.achievement_data && nextThree(this.achievement_data);
    header().setTitle(this.getText('home.battle_royale'));
    $('#game_content').html(
      this.markup('battle_royale_lobby_template', 'battle_royale', {
        island: this.getImage('royale_island'),
        is_active: isActive,
        closed:
          (flagIn(data.is_in_maintenance_mode) && data.maintenance_mode_desc) || this.getText('battle_royale.inactive'),
        headline,
        descriptions,
        ships: Array.from({ length: SHIPS }),
        has_buy_in: hasExperience && Boolean(this.buyIn),
        joined: isJoined,
        fee: fee && { fee: OrrinMobile.commaSplitNumber(fee) },
        is_main_event: isMain,
        has_xp_payout: hasExperience,
        is_timed: flagIn(data.has_auto_start_time),
        achievements: !isMain && next && next.map((achievement, i) => ({ ...achievement, blue_class: i === 1 })),
        has_achievements: Boolean(next),
      }),
    );
    this.setElement($('#battle_royale_lobby'));
    this.enterPage('battle_royale_lobby_view');
    if (!isActive) return;
    this.showRoster(data);
    this.buyIn?.draw(this.$('#br_stamina_buy_in'), this.$('#br_exp_reward_amount'), isJoined);
    if (flagIn(data.has_auto_start_time)) this.countToStart(data.game_start_ts, isJoined);
  }

  private showRoster({ curr_lobby_size, max_lobby_size }: LobbyPoll): void {
    const [size, most] = [numberIn(curr_lobby_size), numberIn(max_lobby_size)];
    const missing = Math.max(0, most - size);
    const players = this.getText('battle_royale.players');
    const [when, join] = [this.getText('battle_royale.next_match_start'), this.getText('battle_royale.more_join')];
    $('.br-lobby-roster-desc').text(`${size} / ${most} ${players}`);
    const line = missing ? `${when} ${missing} ${join}` : this.getText('battle_royale.joined');
    $('.br-lobby-roster-needs-more-desc').text(line);
    const taken = most ? Math.floor((SHIPS * size) / most) : 0;
    $('.br-lobby-container .fleet > i').each((place, ship) => void $(ship).toggleClass('in', place < taken));
  }

  /** A countdown that has ended says no more than that. */
  private countToStart(start: LobbyData['game_start_ts'], isJoined?: boolean): void {
    const line = this.$('#br_join_match_description_text');
    const due = numberIn(start);
    if (!due) return void line.text(isJoined ? '' : this.getText('battle_royale.starts_on_join'));
    const end = () => void line.text(isJoined ? this.getText('battle_royale.building_game') : '');
    if (due * 1000 <= Date.now()) return void line.text(this.getText('battle_royale.building_game'));
    line.text(`${this.getText('battle_royale.starts_in')} `);
    const clock = $('<b id="br_game_start_countdown" class="br-lobby-auto-start-countdown"></b>').appendTo(line);
    showCountdown(this, clock, due, { identifier: 'br-lobby-auto-start-countdown', done: end });
  }

  // --- joining

  /** Paid once. After a lost answer the lobby says whether the player is in. */
  async joinLobby(tap: ViewEvent): Promise<void> {
    const joined = await this.transact(tap, `join_battle_royale_lobby/${this.buyIn?.amount ?? '0'}`, {
      can_queue: false,
      expects: (answer: JoinAnswer) => flagIn(answer.joined_lobby) && answer,
      draw: (lobby) => this.render(lobby as LobbyData),
      toast: () => this.getText('battle_royale.joined'),
      refresh: () => this.refresh(),
    });
    // Who has gone elsewhere is called all the same.
    if (joined && !this.call.isWaiting) this.wait(joined);
  }

  private async refresh(): Promise<void> {
    const isPresent = this.trackPresence();
    const answer = await askInBackground('load_battle_royale/', { can_queue: true });
    if (!answer) return;
    if (isPresent() && this.el.isConnected) battleRoyale().routeToBattleRoyaleView(answer);
    else if (flagIn(answer.lobby_view_data?.joined_lobby)) this.wait(answer.lobby_view_data);
  }

  private wait(lobby: Partial<LobbyData> | undefined): void {
    this.lobby_id = String(lobby?.lobby_id ?? '');
    this.startLobbyPolling();
  }

  /** Runs when the player's session ends: the next player isn't called to this match. */
  override clean(): void {
    this.call.end();
    super.clean();
  }

  startLobbyPolling(): void {
    this.call.begin(this.framework, this.lobby_id);
  }
}
