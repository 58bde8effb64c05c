import type { Framework } from '../../../framework/index';
import { platform, type Socket } from '../../../platform';
import type { MatchEvents, MatchRequests } from './protocol';

/** Connection to the server of one match. It doesn't reconnect: after a loss, the match gets a new engine. */
export class BattleRoyaleEngine {
  framework: Framework | false = false;
  socket: Socket | false = false;
  initialized = false;
  /** Signed request that identifies the player in each event. */
  sr: string | false = false;
  /** False until the server has sent it. */
  gameId: string | false = false;
  listenEvents: (keyof MatchEvents)[] = [];

  /** `lost` runs when the connection fails or closes. */
  setup(framework: Framework, sr: string, connected: () => void, lost: () => void): Promise<void> {
    if (!this.initialized) {
      this.framework = framework;
      this.sr = sr;
      this.initialized = true;
    }
    return this.initConnection(connected, lost);
  }

  async initConnection(connected: () => void, lost: () => void): Promise<void> {
    try {
      await this.connect(connected, lost);
    } catch (error) {
      if (!this.framework) return;
      this.framework.log(`BattleRoyale :: Unable to connect to BR Game Server [${error}]`);
      this.socket = false;
      lost();
    }
  }

  async connect(connected: () => void, lost: () => void): Promise<void> {
    if (!platform.sockets) throw new Error('this device has no sockets');
    const socket = await platform.sockets.open(this.getGameServerURL());
    // The player may have left the match in the meantime.
    if (!this.initialized) return socket.close();
    this.socket = socket;
    socket.on('connect', connected);
    socket.on('connect_error', lost);
    socket.on('disconnect', lost);
  }

  isConnected(): boolean {
    return this.socket !== false && this.socket.connected;
  }

  /** Each event keeps its first handler. Later ones are ignored. */
  listen<E extends keyof MatchEvents>(event: E, handler: MatchEvents[E]): void {
    if (!this.socket || this.listenEvents.includes(event)) return;
    this.listenEvents.push(event);
    this.socket.on(event, handler);
  }

  /** Sends an event. Without a connection it is dropped, since it would arrive too late. */
  emit<E extends keyof MatchRequests>(event: E, payload = {} as MatchRequests[E]): void {
    if (this.socket && this.isConnected()) this.socket.emit(event, this.sr, payload);
  }

  getGameServerURL(): string {
    if (!this.framework) return '';
    const { production, development_tesselhub } = this.framework.config('battle_royale_config').engine_urls;
    return this.framework.config('env') === 'prod' ? production : development_tesselhub;
  }

  getSignedRequest = () => this.sr;
  getGameId = () => this.gameId;

  setSignedRequest(sr: string): void {
    this.sr = sr;
  }

  setGameId(id: string): void {
    this.gameId = id;
  }

  destroy(): void {
    if (this.socket) {
      this.socket.off();
      this.socket.close();
    }
    Object.assign(this, {
      framework: false,
      socket: false,
      initialized: false,
      sr: false,
      gameId: false,
      listenEvents: [],
    });
  }
}
