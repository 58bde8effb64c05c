import { goHome } from '../../application/navigation/router-requests';
import { battleRoyale } from '../../application/navigation/screens';
import { ask, askInBackground } from '../../views/requests';
import { flagIn, isSameId } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { MatchData } from '../answers';
import { BattleRoyaleEngine } from './battle-royale-engine';
import type { BattleRoyaleGameState, GameStateDiff, MatchEvents, ScreenEvents } from './protocol';

/** Delay before the match is reloaded after its connection was lost. */
const RETRY_AFTER_LOSS_MS = 3000;
/** Delay before the match is reloaded if the server doesn't send its state. */
const RETRY_AFTER_SILENCE_MS = 15_000;
/** Players who leave are taken home after this time, even if the server hasn't confirmed it. */
const MAX_LEAVE_MS = 5000;

/** What the connection tells the match screen. */
interface MatchListener extends ScreenEvents {
  onLoss(): void;
  /** The match was loaded again and needs a new connection. Returns false if the data is incomplete. */
  onReload(data: MatchData): boolean;
  /** The player has left the match. */
  onLeave(): void;
}

/** A connection to the match. It identifies the player, loads the match again after a loss, and handles leaving. */
export class MatchConnection {
  readonly engine = new BattleRoyaleEngine();
  private playerId = '';
  private hasState = false;
  /** Whether the player is leaving, or the connection was closed. Then the match isn't loaded again. */
  private isLeaving = false;
  private timer = 0;

  constructor(
    private readonly match: ZEPView,
    sr: string,
    private readonly listener: MatchListener,
  ) {
    this.engine.setup(
      match.framework,
      sr,
      () => this.listen(),
      () => this.handleLoss(),
    );
    this.schedule(RETRY_AFTER_SILENCE_MS, this.reload);
  }

  /** Requests the state again if the screen is redrawn during a match, since it would stay empty otherwise. */
  requestState(): void {
    this.hasState = false;
    if (!this.playerId) return;
    this.engine.emit('getGameState', this.playerId);
    this.schedule(RETRY_AFTER_SILENCE_MS, this.reload);
  }

  close(): void {
    this.isLeaving = true;
    clearTimeout(this.timer);
    this.engine.destroy();
  }

  // --- events

  private listen(): void {
    const { engine, listener } = this;
    const isOwn = ({ gameId }: { gameId: string }) => isSameId(gameId, engine.getGameId());
    const handlers: MatchEvents = {
      getGameStateResponse: (state) => this.handleState(state),
      authUserResponse: () => engine.emit('getGamePlayer'),
      mounted: () => engine.emit('auth_user', engine.getSignedRequest() || ''),
      getGamePlayerResponse: (player) => this.handlePlayerId(player),
      gameStateDiff: (diff) => this.handleDiff(diff),
      updateSrResponse: () => engine.emit('getGamePlayer'),
      itemLockResponse: listener.itemLockResponse,
      vitalityPurchaseInitResponse: listener.vitalityPurchaseInitResponse,
      medkitPurchaseInitResponse: listener.medkitPurchaseInitResponse,
      playerKilledResponse: listener.playerKilledResponse,
      targetKilledResponse: listener.targetKilledResponse,
      gameError: (error) => isOwn(error) && listener.gameError(error),
      gameOverResponse: (match) => isOwn(match) && showResult(match.gameId),
      kill_connection: (match) => isOwn(match) && this.finishLeaving(match.gameId),
    };
    for (const [event, handler] of Object.entries(handlers)) engine.listen(event as keyof MatchEvents, handler);
  }

  /** Requests the match's state, once. The server sends the player's id again with each new signed request. */
  private handlePlayerId(player?: { gameId?: string; id?: string }): void {
    if (player?.gameId) this.engine.setGameId(player.gameId);
    if (this.playerId || !player?.id) return;
    this.playerId = player.id;
    this.engine.emit('getGameState', player.id);
  }

  private handleState(state: BattleRoyaleGameState): void {
    // If the state can't be drawn, this throws and the timer reloads the match.
    this.listener.getGameStateResponse(state);
    this.hasState = true;
    if (!this.isLeaving) clearTimeout(this.timer);
  }

  /** Ignores changes that arrive before the state. */
  private handleDiff(diff: GameStateDiff): void {
    if (!this.hasState) return;
    if (diff.player?.gameId) this.engine.setGameId(diff.player.gameId);
    this.listener.gameStateDiff(diff);
  }

  // --- reloading

  private handleLoss(): void {
    this.hasState = false;
    this.listener.onLoss();
    if (!this.isLeaving) this.schedule(RETRY_AFTER_LOSS_MS, this.reload);
  }

  /** Loads the match for a new connection. If it is over, the lobby opens and shows the result. */
  private async reload(): Promise<void> {
    const isNeeded = () => this.match.el.isConnected && !this.hasState && !this.isLeaving;
    if (!isNeeded()) return;
    const answer = await askInBackground('load_battle_royale/');
    if (!isNeeded()) return;
    const data = answer?.game_view_data;
    // The screen would keep this connection if it were open, even though the server is silent.
    if (data?.sr) this.engine.destroy();
    if (answer?.lobby_view_data) battleRoyale().routeToBattleRoyaleView(answer);
    else if (data && this.listener.onReload(data)) battleRoyale().showLastResult(answer);
    else this.schedule(RETRY_AFTER_LOSS_MS, this.reload);
  }

  private schedule(delay: number, callback: () => void): void {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => callback.call(this), delay);
  }

  // --- leaving

  /** Leaves the match. Without a connection, the player gets home at once. */
  leave(request: 'disconnectSocket' | 'leave_game'): void {
    if (this.engine.isConnected()) {
      this.isLeaving = true;
      this.engine.emit(request);
      this.schedule(MAX_LEAVE_MS, this.leaveForHome);
    } else this.leaveForHome();
  }

  private leaveForHome(): void {
    this.listener.onLeave();
    goHome();
  }

  private async finishLeaving(gameId: string): Promise<void> {
    const { match } = this;
    const wasThere = this.isLeaving || match.el.isConnected;
    this.isLeaving = true;
    clearTimeout(this.timer);
    const answer = await ask(`leave_game/${gameId}`, { suppress_error_msg: true });
    // The player may have got home in the meantime, and even into the next match.
    if (!this.engine.initialized) return;
    this.listener.onLeave();
    if (!wasThere) return;
    const isInLobby = flagIn(answer?.left_game_completely) && (await battleRoyale().loadBattleRoyale());
    if (!isInLobby && match.el.isConnected) goHome();
  }
}

/** Loads the result and shows it, even if the player is on another screen. */
async function showResult(gameId: string): Promise<void> {
  const result = await ask(`payout_game_over_rewards/${gameId}`, { can_queue: true, suppress_load_fn: true });
  if (result) battleRoyale().renderGameOverModal(result);
}
