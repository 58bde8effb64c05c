import type { Framework } from '../../../framework/index';
import { closeLayers } from './layers';
import { openAnswer } from './router-answers';
import { openChallenge } from './router-challenges';
import { cardResponse } from './router-help';
import { submitInviteCode } from './router-invites';
import { linkHandlerOf } from './router-links';

/** Opens the right screen for an answer of the game server or a link. */
class ScreenRouter {
  framework!: Framework;

  init(framework: Framework): void {
    this.framework = framework;
    framework.log('Router :: Initialized');
  }

  /** Opens the screen that an answer is for. */
  redirect(answer: object | null): void {
    openAnswer(answer);
  }

  /** Follows a link from outside the game, split at its slashes. */
  redirectWithArray(link: string[] | false, params?: Record<string, unknown> | false): void {
    if (!link || link.length === 0) return;
    if (link[0]?.includes('?invite')) submitInviteCode(link[0]);
    const segments = link[0] ? link : link.slice(1);
    this.framework.log(`Router :: Opening Redirect URL. Paramaters: [${segments.join(', ')}]`);
    closeLayers();
    linkHandlerOf(segments)(segments, params || {});
  }

  /** Follows a link in a text of the game, such as "/home" or "boss/raid/77". */
  redirectFromStub(text: string): void {
    if (text.includes('?invite')) submitInviteCode(text);
    else this.redirectWithArray(text.split('/'));
  }

  /** Shows the result of helping a friend on a card. */
  cardResponse(...args: Parameters<typeof cardResponse>): void {
    cardResponse(...args);
  }

  redirectByBattlePassChallengeType(type: string): void {
    openChallenge(type);
  }
}

export const Router = new ScreenRouter();
