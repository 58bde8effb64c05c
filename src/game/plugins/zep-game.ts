/*
 * Connects the game to the leaderboards and achievements of the device. `init` prepares the
 * service, `login` signs the player in, and only then do scores, achievements and their screens
 * work: these requests all go through `call`, which checks the sign-in first. The player's data
 * takes another path: the sign-in handler writes it to the framework's storage, where
 * `getPlayerId` and `getPlayerName` read it.
 */
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { GamePlayer, GameServices } from '../../platform/play-services';

type OnDone = () => void;
type OnFailure = (error: unknown) => void;

/** Leaderboards and achievements on the game service of the device. */
class Game {
  framework!: Framework;
  /** Set once the service is ready. */
  private service?: GameServices;

  init(framework: Framework): void {
    this.framework = framework;
    const { gameServices } = platform;
    if (!gameServices) return;
    const prepare = () => this.prepare(gameServices);
    // A service without `setUp` is ready at once. If `setUp` fails, `service` stays unset, so
    // `login` does nothing and later requests fail.
    if (!gameServices.setUp) prepare();
    else gameServices.setUp().then(prepare, (error) => framework.log(`ZEPGAME :: Failed to set up: ${error}`));
  }

  login(onDone?: OnDone, onFailure?: OnFailure): void {
    // Neither callback is called if the service isn't ready or the player is already signed in, so
    // callers can't count on an answer.
    if (!this.service || this.service.isLoggedIn()) return;
    this.service.login().then(
      () => onDone?.(),
      (error) => onFailure?.(error),
    );
  }

  isLoggedIn(): boolean {
    return this.service?.isLoggedIn() ?? false;
  }

  submitLeaderboardScore(id: string, value: number, onDone?: OnDone, onFailure?: OnFailure): void {
    const message = `Leaderboard score submitted with id ${id} value ${value}`;
    this.call((service) => service.submitScore(id, value), message, onDone, onFailure);
  }

  unlockAchievement(id: string, onDone?: OnDone, onFailure?: OnFailure): void {
    this.call((service) => service.unlock(id), `Achievement unlocked id ${id}`, onDone, onFailure);
  }

  showLeaderboards(onDone?: OnDone, onFailure?: OnFailure): void {
    this.call((service) => service.showLeaderboards(), 'Leaderboards shown', onDone, onFailure);
  }

  showAchievements(onDone?: OnDone, onFailure?: OnFailure): void {
    this.call((service) => service.showAchievements(), 'Achievements shown', onDone, onFailure);
  }

  resetAchievements(onDone?: OnDone, onFailure?: OnFailure): void {
    this.call((service) => service.resetAchievements(), 'Achievements reset', onDone, onFailure);
  }

  /**
   * Reads the stored data and doesn't ask the service. Returns false if no player has been stored.
   */
  getPlayerId(): string | false {
    return this.player()?.playerId ?? false;
  }

  getPlayerName(): string | false {
    return this.player()?.playerDisplayName ?? false;
  }

  private prepare(service: GameServices): void {
    const { framework } = this;
    this.service = service;
    // The key must be the same as in `player`, which reads this object back.
    service.onSignedIn((player) => {
      framework.writeObject('zep_playerData', player);
      framework.log(`ZEPGAME :: Logged in with player data ${JSON.stringify(player)}`);
    });
    service.onSignInFailed((error) => framework.log(`ZEPGAME :: Failed to login with error ${error}`));
  }

  /**
   * Runs a request for a signed-in player. The request is passed as a function, so that nothing is
   * sent before the check.
   */
  private call(
    request: (service: GameServices) => Promise<void>,
    message: string,
    onDone?: OnDone,
    onFailure?: OnFailure,
  ): void {
    if (!this.service?.isLoggedIn()) {
      // This failure is reported before `call` returns, while the outcome of a sent request always
      // arrives later.
      onFailure?.(new Error('ZEPGAME :: Plugin not available or user not logged in'));
      return;
    }
    // `onFailure` only hears of a rejected request. An error thrown by `onDone` doesn't reach it,
    // because both handlers belong to the same `then`.
    request(this.service).then(
      () => {
        this.framework.log(`ZEPGAME :: ${message}`);
        onDone?.();
      },
      (error) => onFailure?.(error),
    );
  }

  private player(): GamePlayer | undefined {
    // Turns any falsy result of the storage into undefined, so that the getters above fall back to
    // false.
    return this.framework.getObject<GamePlayer>('zep_playerData') || undefined;
  }
}

export const ZEPGame = new Game();
