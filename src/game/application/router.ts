/*
 * Exports one shared router, whose `framework` is unset until `init` stores it; both redirect
 * methods do nothing.
 */
import type { Framework } from '../../framework/index';

class ScreenRouter {
  framework!: Framework;

  init(framework: Framework): void {
    this.framework = framework;
    framework.log('Router :: Initialized');
  }

  redirect(_answer: object): void {}

  redirectFromStub(_text: string): void {}
}

export const Router = new ScreenRouter();
