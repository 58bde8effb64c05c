import type { Framework } from '../../framework/index';
import { failureText, platform } from '../../platform';

/** Friends, posts and dialogs on Facebook, which is the only supported social network. */
class Social {
  framework!: Framework;

  init(framework: Framework): void {
    this.framework = framework;
  }

  canGetFriends(): boolean {
    return this.framework.isAuthenticated('fb');
  }

  canShare(): boolean {
    return this.framework.isAuthenticated('fb');
  }

  canPostNotification(): boolean {
    return this.framework.isAuthenticated('fb');
  }

  /** Returns the player's friends, or with "invite" those who can be invited. */
  async qGetFriends(kind?: 'invite'): Promise<unknown> {
    this.requireFacebook('_qGetFriends');
    const { facebook, facebookSdk } = platform;
    const version = this.framework.config('facebook.graph_version');
    const edge = version && kind === 'invite' ? 'me/invitable_friends' : 'me/friends';
    if (facebook) {
      const friends = await facebook.graph(edge, []).catch(this.reportAndRethrow('FB Get Friends Request Failed'));
      this.framework.log('ZEPSocial :: FB Get Friends Request Successful');
      return friends;
    }
    if (!facebookSdk) return this.refuse('FB SDK Not Found');
    const path = version ? `v${version}/${edge}` : `/v1.0/${edge}`;
    const params = { fields: 'id, name, installed', access_token: this.framework.getAccessToken() };
    return facebookSdk.graph(path, params).catch(this.reportAndRethrow('Unable to fetch friends list'));
  }

  /** Posts to the player's feed. Only web pages support this: devices resolve to false. */
  async qShare(post: object): Promise<boolean> {
    this.requireFacebook('qShare');
    if (this.framework.isNativeApp()) return false;
    if (!platform.facebookSdk) return this.refuse('FB SDK Not Found');
    const named = { ...post, name: this.framework.config('name') };
    await platform.facebookSdk.post('me/share', named).catch(this.reportAndRethrow('Unable to post to user feed'));
    this.framework.log('ZEPSocial :: Message posted to user feed');
    return true;
  }

  /** Opens a dialog, such as the share dialog. Resolves to false if the player closes it. */
  qPostFBRequest(options: object): Promise<unknown> {
    const service = platform.facebook ?? platform.facebookSdk;
    return this.resultOfDialog('FB POST Request', service?.dialog(options));
  }

  qPostFBInvite(options: object): Promise<unknown> {
    const { facebook, facebookSdk } = platform;
    return this.resultOfDialog(
      'FB POST Invite',
      facebook ? facebook.inviteDialog(options) : facebookSdk?.dialog(options),
    );
  }

  /** Does nothing, because Facebook accepts no notifications from clients. The promise never settles. */
  qPostNotification(_options: object): Promise<never> {
    return new Promise(() => {});
  }

  private async resultOfDialog(what: string, dialog?: Promise<unknown>): Promise<unknown> {
    if (!dialog) return this.refuse('FB SDK Not Found');
    try {
      const result = await dialog;
      this.framework.log(`ZEPSocial :: ${what} Successful`);
      return result;
    } catch (failure) {
      if (/cancell?ed/.test(failureText(failure))) return false;
      return this.reportAndRethrow(`${what} Failed`)(failure);
    }
  }

  private requireFacebook(operation: string): void {
    const network = this.framework.getNetwork();
    if (network === 'fb') return;
    this.refuse(`Attempting to call ${operation} on an unsupported network [${network}]`);
  }

  private refuse(reason: string): never {
    const text = `ZEPSocial :: ${reason}`;
    this.framework.err(text);
    throw text;
  }

  /** Returns a handler for `catch` that reports the failure and throws it again. */
  private reportAndRethrow(what: string) {
    return (failure: unknown): never => {
      this.framework.err(`ZEPSocial :: ${what}`, failure);
      throw failure;
    };
  }
}

export const ZEPSocial = new Social();
