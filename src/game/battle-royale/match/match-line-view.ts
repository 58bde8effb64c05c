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
  StillThere,
} from './protocol';

/** Milliseconds until the match is asked for anew, once its line is lost. */
const AFTER_LOSS = 3000;
/** The same for a line that says nothing. */
const AFTER_SILENCE = 15_000;
/** Whoever wants to leave doesn't wait longer for the server's leave. */
const FAREWELL = 5000;

/** What the screen does with what the server says, bound in this order. */
const HEARD: { [E in keyof MatchEvents]: (match: MatchLineView, ...said: Parameters<MatchEvents[E]>) => void } = {
  getGameStateResponse: (match, state) => match.takeState(state),
  authUserResponse: (match) => match.emit('getGamePlayer'),
  mounted: (match) => match.authenticate(),
  getGamePlayerResponse: (match, player) => match.takeName(player),
  gameStateDiff: (match, diff) => match.takeDiff(diff),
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
    if (match.isOwn(gameId)) match.collect(gameId);
  },
  kill_connection(match, { gameId }) {
    if (match.isOwn(gameId)) match.part(gameId);
  },
};

/** All of a match that goes over its line, or ends it. `BattleRoyaleGameView` draws what comes. */
export abstract class MatchLineView extends ZEPView {
  battle_royale_engine: BattleRoyaleEngine | null = null;
  /** Whether the state has been asked for. */
  gameStateFetched = false;
  sr: string | false = false;
  cost_values: MatchData['cost_values'] = {};
  xp_payouts: NonNullable<MatchData['xp_payouts']> = false;
  /** As the server has told last. */
  player: BattleRoyalePlayer | false = false;
  private ownId = '';
  private hasState = false;
  private isLeaving = false;
  private timer = 0;

  abstract renderViews(state: BattleRoyaleGameState): void;
  abstract handleGameStateDiff(diff: GameStateDiff): void;
  abstract updateDeadTarget(kill: KillRecord): void;
  abstract renderFightListStats(active: StillThere['activePlayers'], total: StillThere['totalPlayers']): void;
  abstract updateXPPayoutUI(active: StillThere['activePlayers'], total: StillThere['totalPlayers']): void;
  abstract renderBattleLogMsg(message: string): void;
  /** Says that the line is being opened, until the state is there. */
  abstract spawnConnectionCard(): void;
  abstract cleanupTimers(): void;

  // --- the line

  /** False where the match can't be played with this. */
  init(data: MatchData | undefined): boolean {
    if (!data?.sr || !data.cost_values) return false;
    this.sr = data.sr;
    this.cost_values = data.cost_values;
    this.xp_payouts = isEmpty(data.xp_payouts) ? false : (data.xp_payouts ?? false);
    if (!this.isConnected()) this.openLine(data.sr);
    return true;
  }

  /** For a screen that was drawn again while its line was open: it would stay empty. */
  protected askForState(): void {
    this.hasState = false;
    if (!this.ownId) return;
    this.emit('getGameState', this.ownId);
    this.wait(AFTER_SILENCE, this.refresh);
  }

  emit<E extends keyof MatchRequests>(event: E, payload?: MatchRequests[E]): void {
    this.battle_royale_engine?.emit(event, payload);
  }

  listen<E extends keyof MatchEvents>(event: E, handler: MatchEvents[E]): void {
    this.battle_royale_engine?.listen(event, handler.bind(this) as MatchEvents[E]);
  }

  setupSocketBindings(): void {
    for (const [event, hear] of Object.entries(HEARD)) {
      this.listen(event as keyof MatchEvents, (...said: unknown[]) =>
        (hear as (...all: unknown[]) => void)(this, ...said),
      );
    }
  }

  isOwn(gameId: string): boolean {
    return isSameId(gameId, this.battle_royale_engine?.getGameId());
  }

  private isConnected(): boolean {
    return this.battle_royale_engine?.isConnected() ?? false;
  }

  private openLine(sr: string): void {
    this.battle_royale_engine?.destroy();
    this.battle_royale_engine = new BattleRoyaleEngine();
    this.forgetState();
    this.isLeaving = false;
    this.battle_royale_engine.setup(
      this.framework,
      sr,
      () => this.setupSocketBindings(),
      () => this.loseLine(),
    );
    this.wait(AFTER_SILENCE, this.refresh);
  }

  private forgetState(): void {
    this.gameStateFetched = false;
    this.hasState = false;
    this.ownId = '';
  }

  private loseLine(): void {
    this.hasState = false;
    this.spawnConnectionCard();
    if (!this.isLeaving) this.wait(AFTER_LOSS, this.refresh);
  }

  /** As long as the match runs the server opens it anew. Otherwise the lobby tells what has become of it. */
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
      else this.wait(AFTER_LOSS, this.refresh);
    } else this.wait(AFTER_LOSS, this.refresh);
  }

  private wait(time: number, then: () => void): void {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => then.call(this), time);
  }

  // --- what comes over it

  authenticate(): void {
    const sr = this.battle_royale_engine?.getSignedRequest();
    if (sr) this.emit('auth_user', sr);
  }

  /** Comes again with each new signed request. */
  takeName(player?: { gameId?: string; id?: string }): void {
    if (player?.gameId) this.battle_royale_engine?.setGameId(player.gameId);
    if (this.gameStateFetched || !player?.id) return;
    this.gameStateFetched = true;
    this.ownId = player.id;
    this.emit('getGameState', player.id);
  }

  takeState(state: BattleRoyaleGameState): void {
    // One that can't be drawn is no state: the match is asked for anew.
    this.renderViews(state);
    this.hasState = true;
    if (!this.isLeaving) clearTimeout(this.timer);
  }

  /** There is nothing that it could change before the state has come. */
  takeDiff(diff: GameStateDiff): void {
    if (this.hasState) this.handleGameStateDiff(diff);
  }

  /** The server has said that it may be paid. What was bought comes with a diff. */
  async pay(button: string, path: 'buy_medkit' | 'buy_vitality_boost' | 'buy_repair', item?: string): Promise<void> {
    const engine = this.battle_royale_engine;
    const match = `${path}/${engine?.getGameId()}` as const;
    const options = { can_queue: false, suppress_load_fn: true, refresh: 'nothing' } as const;
    const bought = await this.transact(this.$(button), item === undefined ? match : `${match}/${item}`, options);
    if (!bought?.sr || !engine || engine !== this.battle_royale_engine) return;
    engine.setSignedRequest(bought.sr);
    engine.emit('update_sr', bought.sr);
  }

  /** The result is shown wherever the player is by then. */
  async collect(gameId: string): Promise<void> {
    const result = await ask(`payout_game_over_rewards/${gameId}`, { can_queue: true, suppress_load_fn: true });
    if (result) battleRoyale().renderGameOverModal(result);
  }

  // --- leaving

  /** `then` closes the card that asked. */
  leaveGame(then?: Callback): void {
    then?.execute();
    if (!this.battle_royale_engine && !this.el.isConnected) {
      // The last result, over another screen: there is no match to leave.
      if (battleRoyale().page_override) battleRoyale().loadBattleRoyale();
    } else if (this.isConnected()) {
      this.isLeaving = true;
      this.emit(this.player && numberIn(this.player.health) <= 0 ? 'leave_game' : 'disconnectSocket');
      this.wait(FAREWELL, this.leaveForHome);
    } else this.leaveForHome();
  }

  async part(gameId: string): Promise<void> {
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

  /** Runs when the player's session ends: the match must not go on for the next player. */
  override clean(): void {
    this.cleanup();
    super.clean();
  }

  /** Ends the match for this client. */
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
