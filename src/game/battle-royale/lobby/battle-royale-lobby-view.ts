import $ from 'jquery';
import { enter, OrrinMobile, player } from '../../application';
import { listOf } from '../../application/list-of';
import type { Context } from '../../application/navigation/contexts';
import { battleRoyale, header, inlineCard } from '../../application/navigation/screens';
import { chooseAmount, countDown, type Pace } from '../../shell';
import { askQuietly } from '../../views/asking';
import { flagIn, isEmpty, numberIn } from '../../views/reading';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { JoinAnswer, LobbyData, LobbyPoll } from '../answers';
import { achievementsIn, nextThree, type ShownAchievement } from './achievements';
import { leaderboardRows, paidOutRows, payoutRows } from './rows';

export type LobbyPage = 'leaderboard' | 'achievements' | 'info' | 'rewards';

/** Ships on the water, however many players sail. */
const SHIPS = 12;

const PACE: Pace = (times) => (times < 2 ? 250 : times < 11 ? 50 : 5);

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
export class BattleRoyaleLobbyView extends ZEPView {
  lobby_id = '';
  achievement_data: ShownAchievement[] | false = false;
  ranked_rewards: LobbyData['ranked_rewards'] | false = false;
  all_xp_payouts_by_rank: NonNullable<LobbyData['all_xp_payouts_by_rank']> | null = null;
  /** Stamina that may be paid, from least to most. */
  all_stamina_buy_in_amounts: string[] | null = null;
  /** Which of them is chosen. */
  stamina_buy_in_index: number | null = null;
  private polling = 0;
  /** The polls since the player has joined. An answer to older ones starts nothing. */
  private round?: object;

  override render(data: LobbyData | undefined, page: LobbyPage | null = null): void {
    if (data?.is_active_lobby === undefined) throw new Error('BattleRoyaleLobbyView::render invalid json data');
    this.take(data);
    if (page) this.renderPage(page, data);
    else this.renderLobby(data);
    if (flagIn(data.is_active_lobby) && flagIn(data.joined_lobby)) this.startLobbyPolling();
    else this.stopLobbyPolling();
  }

  private take(data: LobbyData): void {
    const id = String(data.lobby_id ?? '');
    const chosen = id === this.lobby_id ? this.buyIn() : undefined;
    this.lobby_id = id;
    this.ranked_rewards = isEmpty(data.ranked_rewards) ? false : (data.ranked_rewards ?? false);
    this.achievement_data = isEmpty(data.achievement_data) ? false : achievementsIn(data.achievement_data ?? []);
    const payouts = isEmpty(data.all_xp_payouts_by_rank) ? null : (data.all_xp_payouts_by_rank ?? null);
    this.all_xp_payouts_by_rank = payouts;
    this.all_stamina_buy_in_amounts = payouts && Object.keys(payouts).sort((one, other) => +one - +other);
    const wanted = [data.stamina_join_cost, chosen, data.default_stamina_buy_in].find((amount) => !isEmpty(amount));
    const steps = this.all_stamina_buy_in_amounts;
    this.stamina_buy_in_index = steps && Math.max(0, steps.indexOf(String(wanted)));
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
        has_buy_in: hasExperience && this.stamina_buy_in_index !== null,
        joined: isJoined,
        fee: fee && { fee },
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
    if (this.stamina_buy_in_index !== null) this.drawBuyIn(isJoined);
    if (flagIn(data.has_auto_start_time)) this.countToStart(data.game_start_ts, isJoined);
  }

  private enterPage(context: Context): void {
    enter(this, 'inline', context);
    // Nobody comes back to a match that they have left.
    const contexts = this.framework.fetchObject('context');
    if (contexts) contexts.deleteContext('battle_royale_game_view');
  }

  private showRoster({ curr_lobby_size, max_lobby_size }: LobbyPoll): void {
    const [size, most] = [numberIn(curr_lobby_size), numberIn(max_lobby_size)];
    const missing = Math.max(0, most - size);
    const players = this.getText('battle_royale.players');
    const [when, join] = [this.getText('battle_royale.next_match_start'), this.getText('battle_royale.more_join')];
    $('.br-lobby-roster-desc').text(`${size} / ${most} ${players}`);
    $('.br-lobby-roster-needs-more-desc').text(`${when} ${missing} ${join}`);
    const taken = most ? Math.floor((SHIPS * size) / most) : 0;
    $('.br-lobby-container .fleet > i').each((place, ship) => void $(ship).toggleClass('in', place < taken));
  }

  /** A countdown that has ended says no more than that. */
  private countToStart(start: LobbyData['game_start_ts'], isJoined?: boolean): void {
    const line = this.$('#br_join_match_description_text');
    const due = numberIn(start);
    if (!due) return void line.text(this.getText('battle_royale.starts_on_join'));
    const end = () => void line.text(isJoined ? this.getText('battle_royale.building_game') : '');
    if (due * 1000 <= Date.now()) return void line.text(this.getText('battle_royale.building_game'));
    line.text(`${this.getText('battle_royale.starts_in')} `);
    const clock = $('<b id="br_game_start_countdown" class="br-lobby-auto-start-countdown"></b>').appendTo(line);
    countDown(this, clock, due, { identifier: 'br-lobby-auto-start-countdown', done: end });
  }

  // --- the buy-in

  private buyIn(): string | undefined {
    return this.all_stamina_buy_in_amounts?.[this.stamina_buy_in_index ?? -1];
  }

  private drawBuyIn(isJoined?: boolean): void {
    const steps = this.all_stamina_buy_in_amounts ?? [];
    const value = this.stamina_buy_in_index ?? 0;
    chooseAmount(this.$('#br_stamina_buy_in'), {
      value,
      min: isJoined ? value : 0,
      max: isJoined ? value : steps.length - 1,
      text: (index) => {
        const stamina = OrrinMobile.formatNumber(steps[index], { truncate: false, comma_split: true });
        return `${stamina} ${this.getText('battle_royale.stamina')}`;
      },
      changed: (index) => {
        this.stamina_buy_in_index = index;
        this.showPayout();
      },
      pace: PACE,
      ids: {
        less: 'br_stamina_buy_in_decrease',
        value: 'br_stamina_buy_in_amount',
        more: 'br_stamina_buy_in_increase',
      },
    });
    this.showPayout();
  }

  private showPayout(): void {
    const experience = this.all_xp_payouts_by_rank?.[this.buyIn() ?? '']?.[1] ?? 0;
    this.$('#br_exp_reward_amount').text(`+${experience} ${this.getText('battle_royale.xp')}`);
  }

  /** Paid once. After a lost answer the lobby says whether the player is in. */
  async joinLobby(tap: ViewEvent): Promise<void> {
    const joined = await this.trade(tap, `join_battle_royale_lobby/${this.buyIn() ?? '0'}`, {
      can_queue: false,
      brings: (answer: JoinAnswer) => flagIn(answer.joined_lobby) && answer,
      draw: (lobby) => this.render(lobby as LobbyData),
      news: () => this.getText('battle_royale.joined'),
      renew: () => this.renew(),
    });
    // Who has gone elsewhere is called all the same.
    if (joined && !this.round) this.wait(joined);
  }

  private async renew(): Promise<void> {
    const isPresent = this.presence();
    const answer = await askQuietly('load_battle_royale/', { can_queue: true });
    if (!answer) return;
    if (isPresent() && this.el.isConnected) battleRoyale().routeToBattleRoyaleView(answer);
    else if (flagIn(answer.lobby_view_data?.joined_lobby)) this.wait(answer.lobby_view_data);
  }

  private wait(lobby: Partial<LobbyData> | undefined): void {
    this.lobby_id = String(lobby?.lobby_id ?? '');
    this.startLobbyPolling();
  }

  // --- until the match

  startLobbyPolling(): void {
    this.stopLobbyPolling();
    const round = {};
    const owner = player().get('u_id');
    const isLast = () => this.round === round && player().get('u_id') === owner;
    const { lobby_poll_interval } = this.framework.config('battle_royale_config');
    const pollLater = () => {
      this.polling = window.setTimeout(poll, lobby_poll_interval);
    };
    // Whatever became of a poll, the next one comes: the player has paid.
    const poll = async () => {
      if (!isLast()) return;
      const answer = await askQuietly(`battle_royale_lobby_poll/${this.lobby_id}`);
      if (!isLast()) return;
      if (answer?.max_lobby_size) this.showRoster(answer);
      const isCalled = flagIn(answer?.game_started) && (await this.callToMatch());
      if (!isLast()) return;
      if (isCalled) this.stopLobbyPolling();
      else pollLater();
    };
    this.round = round;
    pollLater();
  }

  private stopLobbyPolling(): void {
    clearTimeout(this.polling);
    this.round = undefined;
  }

  /** False when the match didn't open. */
  private async callToMatch(): Promise<boolean> {
    if ($('.br-lobby-container').length) {
      inlineCard().dismissCard();
      return battleRoyale().loadBattleRoyale();
    }
    this.framework.notify('prepend_notif_to_queue', 'top_notif', {
      template_name: 'battle_royale_top_notif_template',
      template_vars: {
        title: this.getText('battle_royale_notifs.game_starting_title'),
        desc: this.getText('battle_royale_notifs.game_starting_desc'),
      },
    });
    return true;
  }

  // --- its pages

  renderEventInfo(): void {
    const info = this.framework.getPersistentView('battle_royale_event_info_view', 'BattleRoyaleEventInfoView');
    if (info) info.render();
  }

  renderLobbyLeaderboard(): Promise<void> {
    return this.ask('get_battle_royale_lobby_leaderboard/', ({ players }) => {
      const { rows, figure } = leaderboardRows(players);
      const columns = [this.getText('battle_royale.name'), figure && this.getText(`battle_royale.${figure}`)];
      header().setTitle(this.getText('header.previous_leaderboard'), true);
      this.drawPlaces('battle_royale_leaderboard_wrapper', { columns: columns.filter(Boolean), rows });
      this.enterPage('battle_royale_leaderboard_view');
    });
  }

  async renderLobbyRewards(): Promise<void> {
    const payouts = this.all_xp_payouts_by_rank?.[this.buyIn() ?? ''];
    if (payouts) {
      header().setTitle(this.getText('header.my_rewards'), true);
      this.drawRewards(payoutRows(payouts, this.ranked_rewards || {}));
      this.enterPage('battle_royale_lobby_rewards_view');
      return;
    }
    await this.ask('get_battle_royale_lobby_rewards/', ({ rewards }) => {
      header().setTitle(this.getText('header.previous_rewards'), true);
      // Without a context of its own: the way back leaves the lobby.
      this.drawRewards(paidOutRows(rewards));
    });
  }

  private drawRewards(rows: object[]): void {
    const columns = [this.getText('battle_royale.rewards')];
    this.drawPlaces('battle_royale_rewards_wrapper', { columns, rows, has_chests: true });
  }

  private drawPlaces(id: string, vars: object): void {
    $('#game_content').html(this.markup('battle_royale_places_template', 'battle_royale', { id, ...vars }));
    this.setElement($(`#${id}`));
  }

  renderLobbyAchievements(): void {
    header().setTitle(this.getText('header.achievements'), true);
    const vars = { achievement_data: this.achievement_data || [] };
    $('#game_content').html(this.markup('battle_royale_lobby_achievements_template', 'battle_royale', vars));
    this.setElement($('#battle_royale_achievements_wrapper'));
    this.enterPage('battle_royale_lobby_achievements_view');
  }
}
