import type { ZEPView } from '../../../views/zep-view';
import type { BattleRoyaleEngine } from '../battle-royale-engine';
import type { MatchRequests } from '../protocol';

// Minimum time between two purchases, so that two quick taps don't pay twice. It is longer until the server answers.
const MIN_MS_AFTER_ANSWER = 500;
const MIN_MS_WITHOUT_ANSWER = 3000;

/** Buys boosts and repairs. The match server has to approve each purchase before the player pays for it. */
export class Purchases {
  /** Whether the latest purchase has been paid or refused. */
  isAnswered = true;
  private requestedAt = 0;

  constructor(
    private readonly match: ZEPView,
    private readonly engine: () => BattleRoyaleEngine | null,
  ) {}

  /** Asks the match server to approve a purchase. */
  request<E extends keyof MatchRequests>(event: E, payload?: MatchRequests[E]): void {
    const pause = this.isAnswered ? MIN_MS_AFTER_ANSWER : MIN_MS_WITHOUT_ANSWER;
    if (Date.now() - this.requestedAt < pause) return;
    this.requestedAt = Date.now();
    this.isAnswered = false;
    this.engine()?.emit(event, payload);
  }

  /** Pays for a purchase that the match server has approved. The item arrives with the next diff. */
  async pay(
    button: string,
    path: 'buy_medkit' | 'buy_vitality_boost' | 'buy_repair',
    ...item: string[]
  ): Promise<void> {
    const engine = this.engine();
    if (!engine) return;
    const bought = await this.match.transact(
      this.match.$(button),
      `${path}/${[engine.getGameId(), ...item].join('/')}`,
      { can_queue: false, suppress_load_fn: true, refresh: 'nothing' },
    );
    this.isAnswered = true;
    if (!bought?.sr) return;
    engine.setSignedRequest(bought.sr);
    engine.emit('update_sr', bought.sr);
  }
}
