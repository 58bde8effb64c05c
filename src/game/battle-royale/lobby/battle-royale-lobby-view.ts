import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { battleRoyale, header } from '../../application/navigation/screens';
import { showCountdown } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, isEmpty, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { JoinAnswer, LobbyData, LobbyPoll } from '../answers';
import { nextThree, sortedAchievements } from './achievements';
import { BuyIn } from './buy-in';
import { LobbyPagesView } from './lobby-pages-view';
import { MatchPolling } from './match-polling';

export type LobbyPage = 'leaderboard' | 'achievements' | 'info' | 'rewards';

/** Number of ships in the picture. They fill up in proportion to the players who have joined. */
const SHIP_COUNT = 12;

/** The lobby, where players join the next match. Players who leave it are notified when the match starts. */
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
  private readonly polling = new MatchPolling((poll) => this.showRoster(poll));

  override render(data: LobbyData | undefined, page: LobbyPage | null = null): void {
    if (data?.is_active_lobby === undefined) throw new Error('BattleRoyaleLobbyView::render invalid json data');
    this.readData(data);
    if (page) this.renderPage(page, data);
    else this.renderLobby(data);
    if (flagIn(data.is_active_lobby) && flagIn(data.joined_lobby)) this.startLobbyPolling();
    else this.polling.stop();
  }

  private readData(data: LobbyData): void {
    const { all_xp_payouts_by_rank: payouts, stamina_join_cost, default_stamina_buy_in } = data;
    const id = String(data.lobby_id ?? '');
    const chosen = id === this.lobby_id ? this.buyIn?.amount : undefined;
    this.lobby_id = id;
    this.ranked_rewards = isEmpty(data.ranked_rewards) ? false : data.ranked_rewards;
    this.achievement_data = isEmpty(data.achievement_data) ? false : sortedAchievements(listOf(data.achievement_data));
    // For players who haven't joined, the server may send 0.
    const paid = flagIn(data.joined_lobby) || numberIn(stamina_join_cost) ? stamina_join_cost : undefined;
    this.buyIn = isEmpty(payouts) ? undefined : new BuyIn(payouts, paid, chosen, default_stamina_buy_in);
  }

  /** Opens a page instead of the lobby. If it can't be loaded, the lobby replaces the finished match. */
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
        ships: Array.from({ length: SHIP_COUNT }),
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
    if (flagIn(data.has_auto_start_time)) this.showStartTime(data.game_start_ts, isJoined);
  }

  private showRoster({ curr_lobby_size, max_lobby_size }: LobbyPoll): void {
    const [size, most] = [numberIn(curr_lobby_size), numberIn(max_lobby_size)];
    const missing = Math.max(0, most - size);
    const players = this.getText('battle_royale.players');
    const [when, join] = [this.getText('battle_royale.next_match_start'), this.getText('battle_royale.more_join')];
    $('.br-lobby-roster-desc').text(`${size} / ${most} ${players}`);
    const status = missing ? `${when} ${missing} ${join}` : this.getText('battle_royale.joined');
    $('.br-lobby-roster-needs-more-desc').text(status);
    const taken = most ? Math.floor((SHIP_COUNT * size) / most) : 0;
    $('.br-lobby-container .fleet > i').each((place, ship) => void $(ship).toggleClass('in', place < taken));
  }

  /** Shows the countdown to the next match, or a text if there is no start time or it has passed. */
  private showStartTime(start: LobbyData['game_start_ts'], isJoined?: boolean): void {
    const note = this.$('#br_join_match_description_text');
    const due = numberIn(start);
    if (!due) return void note.text(isJoined ? '' : this.getText('battle_royale.starts_on_join'));
    const end = () => void note.text(isJoined ? this.getText('battle_royale.building_game') : '');
    if (due * 1000 <= Date.now()) return void note.text(this.getText('battle_royale.building_game'));
    note.text(`${this.getText('battle_royale.starts_in')} `);
    const clock = $('<b id="br_game_start_countdown" class="br-lobby-auto-start-countdown"></b>').appendTo(note);
    showCountdown(this, clock, due, { identifier: 'br-lobby-auto-start-countdown', done: end });
  }

  // --- joining

  /** Joins the next match. After a lost answer, the reloaded lobby shows whether the player has joined. */
  async joinLobby(tap: ViewEvent): Promise<void> {
    const joined = await this.transact(tap, `join_battle_royale_lobby/${this.buyIn?.amount ?? '0'}`, {
      can_queue: false,
      expects: (answer: JoinAnswer) => flagIn(answer.joined_lobby) && answer,
      draw: (lobby) => this.render(lobby as LobbyData),
      toast: () => this.getText('battle_royale.joined'),
      refresh: () => this.refresh(),
    });
    // Players who have left the lobby are notified, too, when the match starts.
    if (joined && !this.polling.isWaiting) this.startPollingFor(joined);
  }

  private async refresh(): Promise<void> {
    const isPresent = this.trackPresence();
    const answer = await askInBackground('load_battle_royale/', { can_queue: true });
    if (!answer) return;
    if (isPresent() && this.el.isConnected) battleRoyale().routeToBattleRoyaleView(answer);
    else if (flagIn(answer.lobby_view_data?.joined_lobby)) this.startPollingFor(answer.lobby_view_data);
  }

  private startPollingFor(lobby: Partial<LobbyData> | undefined): void {
    this.lobby_id = String(lobby?.lobby_id ?? '');
    this.startLobbyPolling();
  }

  /** Runs when the player's session ends. The next player must not be notified of this match. */
  override clean(): void {
    this.polling.stop();
    super.clean();
  }

  startLobbyPolling(): void {
    this.polling.start(this.framework, this.lobby_id);
  }
}
