import type { Framework } from '../../../framework/index';
import { platform, type Socket } from '../../../platform';
import type { MatchEvents, MatchRequests } from './protocol';

/** The line of one match. Once lost it stays lost: whoever is still in the match starts a new engine. */
export class BattleRoyaleEngine {
  framework: Framework | false = false;
  socket: Socket | false = false;
  initialized = false;
  /** The signed request, which says in each event who speaks. */
  sr: string | false = false;
  /** False until the server has named the match. */
  gameId: string | false = false;
  listenEvents: (keyof MatchEvents)[] = [];

  /** `lost` runs when there is no line, or no longer. */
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
    if (!platform.sockets) throw new Error('there is nothing to connect with');
    const socket = await platform.sockets.open(this.getGameServerURL());
    // The match may have been left while the line was being opened.
    if (!this.initialized) return socket.close();
    this.socket = socket;
    socket.on('connect', connected);
    socket.on('connect_error', lost);
    socket.on('disconnect', lost);
  }

  isConnected(): boolean {
    return this.socket !== false && this.socket.connected;
  }

  /** The first handler of an event stays. */
  listen<E extends keyof MatchEvents>(event: E, handler: MatchEvents[E]): void {
    if (!this.socket || this.listenEvents.includes(event)) return;
    this.listenEvents.push(event);
    this.socket.on(event, handler);
  }

  /** What can't be sent now is dropped: in a match it would come too late. */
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
