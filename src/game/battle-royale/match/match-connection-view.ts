import type { Callback } from '../../../framework/callback';
import { goHome } from '../../application/navigation/router-requests';
import { battleRoyale } from '../../application/navigation/screens';
import { ask, askInBackground } from '../../views/requests';
import { flagIn, isEmpty, isSameId, numberIn } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';
import type { MatchData } from '../answers';
import { BattleRoyaleEngine } from './battle-royale-engine';
import type {
  BattleRoyaleGameState,
  BattleRoyalePlayer,
  GameStateDiff,
  KillRecord,
  MatchEvents,
  MatchRequests,
  PlayerCount,
} from './protocol';

/** Delay before the match is reloaded after its connection was lost. */
const RETRY_AFTER_LOSS_MS = 3000;
/** Delay before the match is reloaded if the server doesn't send its state. */
const RETRY_AFTER_SILENCE_MS = 15_000;
/** Players who leave are taken home after this time, even if the server hasn't confirmed it. */
const MAX_LEAVE_MS = 5000;

/** Handlers for the server's events. They are registered in this order. */
const EVENT_HANDLERS: {
  [E in keyof MatchEvents]: (match: MatchConnectionView, ...args: Parameters<MatchEvents[E]>) => void;
} = {
  getGameStateResponse: (match, state) => match.handleState(state),
  authUserResponse: (match) => match.emit('getGamePlayer'),
  mounted: (match) => match.authenticate(),
  getGamePlayerResponse: (match, player) => match.handlePlayerId(player),
  gameStateDiff: (match, diff) => match.handleDiff(diff),
  updateSrResponse: (match) => match.emit('getGamePlayer'),
  itemLockResponse: (match, id) => match.pay(`.br-game-repair[data-item_id="${CSS.escape(id)}"]`, 'buy_repair', id),
  vitalityPurchaseInitResponse: (match) => match.pay('#br_game_vitality_init_purch', 'buy_vitality_boost'),
  medkitPurchaseInitResponse: (match) => match.pay('#br_game_medkit_init_purch', 'buy_medkit'),
  playerKilledResponse(match, kill) {
    match.updateDeadTarget(kill);
    match.cleanupTimers();
  },
  targetKilledResponse(match, { activePlayers, totalPlayers }) {
    match.renderFightListStats(activePlayers, totalPlayers);
    match.updateXPPayoutUI(activePlayers, totalPlayers);
  },
  gameError(match, { gameId, message }) {
    if (match.isOwn(gameId)) match.renderBattleLogMsg(message);
  },
  gameOverResponse(match, { gameId }) {
    if (match.isOwn(gameId)) match.loadResult(gameId);
  },
  kill_connection(match, { gameId }) {
    if (match.isOwn(gameId)) match.finishLeaving(gameId);
  },
};

/** Connects the match screen to the match server, and handles leaving. `BattleRoyaleGameView` draws the match. */
export abstract class MatchConnectionView extends ZEPView {
  battle_royale_engine: BattleRoyaleEngine | null = null;
  /** Whether the match's state has been requested. */
  gameStateFetched = false;
  sr: string | false = false;
  cost_values: MatchData['cost_values'] = {};
  xp_payouts: NonNullable<MatchData['xp_payouts']> = false;
  /** The player's latest record from the server. */
  player: BattleRoyalePlayer | false = false;
  private playerId = '';
  private hasState = false;
  private isLeaving = false;
  private timer = 0;

  abstract renderViews(state: BattleRoyaleGameState): void;
  abstract handleGameStateDiff(diff: GameStateDiff): void;
  abstract updateDeadTarget(kill: KillRecord): void;
  abstract renderFightListStats(active: PlayerCount['activePlayers'], total: PlayerCount['totalPlayers']): void;
  abstract updateXPPayoutUI(active: PlayerCount['activePlayers'], total: PlayerCount['totalPlayers']): void;
  abstract renderBattleLogMsg(message: string): void;
  /** Shows "Connecting..." until the match's state arrives. */
  abstract spawnConnectionCard(): void;
  abstract cleanupTimers(): void;

  // --- connection

  /** Connects to the match. Returns false if the data is incomplete. */
  init(data: MatchData | undefined): boolean {
    if (!data?.sr || !data.cost_values) return false;
    this.sr = data.sr;
    this.cost_values = data.cost_values;
    this.xp_payouts = isEmpty(data.xp_payouts) ? false : (data.xp_payouts ?? false);
    if (!this.isConnected()) this.openConnection(data.sr);
    return true;
  }

  /** Requests the state again if the screen is redrawn during a match, since it would stay empty otherwise. */
  protected requestState(): void {
    this.hasState = false;
    if (!this.playerId) return;
    this.emit('getGameState', this.playerId);
    this.schedule(RETRY_AFTER_SILENCE_MS, this.refresh);
  }

  emit<E extends keyof MatchRequests>(event: E, payload?: MatchRequests[E]): void {
    this.battle_royale_engine?.emit(event, payload);
  }

  listen<E extends keyof MatchEvents>(event: E, handler: MatchEvents[E]): void {
    this.battle_royale_engine?.listen(event, handler.bind(this) as MatchEvents[E]);
  }

  setupSocketBindings(): void {
    for (const [event, handler] of Object.entries(EVENT_HANDLERS)) {
      this.listen(event as keyof MatchEvents, (...args: unknown[]) =>
        (handler as (...all: unknown[]) => void)(this, ...args),
      );
    }
  }

  isOwn(gameId: string): boolean {
    return isSameId(gameId, this.battle_royale_engine?.getGameId());
  }

  private isConnected(): boolean {
    return this.battle_royale_engine?.isConnected() ?? false;
  }

  private openConnection(sr: string): void {
    this.battle_royale_engine?.destroy();
    this.battle_royale_engine = new BattleRoyaleEngine();
    this.forgetState();
    this.isLeaving = false;
    this.battle_royale_engine.setup(
      this.framework,
      sr,
      () => this.setupSocketBindings(),
      () => this.handleConnectionLoss(),
    );
    this.schedule(RETRY_AFTER_SILENCE_MS, this.refresh);
  }

  private forgetState(): void {
    this.gameStateFetched = false;
    this.hasState = false;
    this.playerId = '';
  }

  private handleConnectionLoss(): void {
    this.hasState = false;
    this.spawnConnectionCard();
    if (!this.isLeaving) this.schedule(RETRY_AFTER_LOSS_MS, this.refresh);
  }

  /** Reconnects to the match. If it is over, the lobby opens and shows the result. */
  private async refresh(): Promise<void> {
    const engine = this.battle_royale_engine;
    const isAwaited = () =>
      engine === this.battle_royale_engine && this.el.isConnected && !this.hasState && !this.isLeaving;
    if (!isAwaited()) return;
    const answer = await askInBackground('load_battle_royale/');
    if (!isAwaited()) return;
    if (answer?.lobby_view_data) battleRoyale().routeToBattleRoyaleView(answer);
    else if (answer?.game_view_data?.sr) {
      engine?.destroy();
      if (this.init(answer.game_view_data)) battleRoyale().showLastResult(answer);
      else this.schedule(RETRY_AFTER_LOSS_MS, this.refresh);
    } else this.schedule(RETRY_AFTER_LOSS_MS, this.refresh);
  }

  private schedule(delay: number, callback: () => void): void {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => callback.call(this), delay);
  }

  // --- events

  authenticate(): void {
    const sr = this.battle_royale_engine?.getSignedRequest();
    if (sr) this.emit('auth_user', sr);
  }

  /** Requests the match's state, once. The server sends the player's id again with each new signed request. */
  handlePlayerId(player?: { gameId?: string; id?: string }): void {
    if (player?.gameId) this.battle_royale_engine?.setGameId(player.gameId);
    if (this.gameStateFetched || !player?.id) return;
    this.gameStateFetched = true;
    this.playerId = player.id;
    this.emit('getGameState', player.id);
  }

  handleState(state: BattleRoyaleGameState): void {
    // If the state can't be drawn, this throws and the timer reloads the match.
    this.renderViews(state);
    this.hasState = true;
    if (!this.isLeaving) clearTimeout(this.timer);
  }

  /** Ignores changes that arrive before the state. */
  handleDiff(diff: GameStateDiff): void {
    if (this.hasState) this.handleGameStateDiff(diff);
  }

  /** Pays for a purchase that the match server has approved. The item arrives with the next diff. */
  async pay(button: string, path: 'buy_medkit' | 'buy_vitality_boost' | 'buy_repair', item?: string): Promise<void> {
    const engine = this.battle_royale_engine;
    const match = `${path}/${engine?.getGameId()}` as const;
    const options = { can_queue: false, suppress_load_fn: true, refresh: 'nothing' } as const;
    const bought = await this.transact(this.$(button), item === undefined ? match : `${match}/${item}`, options);
    if (!bought?.sr || !engine || engine !== this.battle_royale_engine) return;
    engine.setSignedRequest(bought.sr);
    engine.emit('update_sr', bought.sr);
  }

  /** Loads the result and shows it, even if the player is on another screen. */
  async loadResult(gameId: string): Promise<void> {
    const result = await ask(`payout_game_over_rewards/${gameId}`, { can_queue: true, suppress_load_fn: true });
    if (result) battleRoyale().renderGameOverModal(result);
  }

  // --- leaving

  /** Leaves the match. `then` closes the card that asked for confirmation. */
  leaveGame(then?: Callback): void {
    then?.execute();
    if (!this.battle_royale_engine && !this.el.isConnected) {
      // The card with the last result can be open on another screen. Then there is no match to leave.
      if (battleRoyale().page_override) battleRoyale().loadBattleRoyale();
    } else if (this.isConnected()) {
      this.isLeaving = true;
      this.emit(this.player && numberIn(this.player.health) <= 0 ? 'leave_game' : 'disconnectSocket');
      this.schedule(MAX_LEAVE_MS, this.leaveForHome);
    } else this.leaveForHome();
  }

  async finishLeaving(gameId: string): Promise<void> {
    const wasThere = this.isLeaving || this.el.isConnected;
    this.isLeaving = true;
    clearTimeout(this.timer);
    const answer = await ask(`leave_game/${gameId}`, { suppress_error_msg: true });
    this.cleanup();
    if (!wasThere) return;
    const isInLobby = flagIn(answer?.left_game_completely) && (await battleRoyale().loadBattleRoyale());
    if (!isInLobby && this.el.isConnected) goHome();
  }

  private leaveForHome(): void {
    this.cleanup();
    goHome();
  }

  /** Runs when the player's session ends. The match must not continue for the next player. */
  override clean(): void {
    this.cleanup();
    super.clean();
  }

  /** Closes the connection and forgets the match. */
  cleanup(): void {
    clearTimeout(this.timer);
    this.cleanupTimers();
    this.battle_royale_engine?.destroy();
    this.battle_royale_engine = null;
    this.forgetState();
    this.isLeaving = false;
    this.cost_values = {};
    this.player = false;
  }
}
