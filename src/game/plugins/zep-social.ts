import type { Framework } from '../../framework/index';
import { failureText, platform } from '../../platform';

/** The player's friends, posts and dialogs on Facebook, the one social network that the game knows. */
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

  /** "invite" asks for friends who could be invited. */
  async qGetFriends(kind?: 'invite'): Promise<unknown> {
    this.requireFacebook('_qGetFriends');
    const { facebook, facebookSdk } = platform;
    const version = this.framework.config('facebook.graph_version');
    const edge = version && kind === 'invite' ? 'me/invitable_friends' : 'me/friends';
    if (facebook) {
      const friends = await facebook.graph(edge, []).catch(this.failed('FB Get Friends Request Failed'));
      this.framework.log('ZEPSocial :: FB Get Friends Request Successful');
      return friends;
    }
    if (!facebookSdk) return this.refuse('FB SDK Not Found');
    const path = version ? `v${version}/${edge}` : `/v1.0/${edge}`;
    const params = { fields: 'id, name, installed', access_token: this.framework.getAccessToken() };
    return facebookSdk.graph(path, params).catch(this.failed('Unable to fetch friends list'));
  }

  /** Posts to the player's feed. Only a web page can, so devices resolve false. */
  async qShare(post: object): Promise<boolean> {
    this.requireFacebook('qShare');
    if (this.framework.isNativeApp()) return false;
    if (!platform.facebookSdk) return this.refuse('FB SDK Not Found');
    const named = { ...post, name: this.framework.config('name') };
    await platform.facebookSdk.post('me/share', named).catch(this.failed('Unable to post to user feed'));
    this.framework.log('ZEPSocial :: Message posted to user feed');
    return true;
  }

  /** The share dialog, for one. Resolves false when the player closes it. */
  qPostFBRequest(options: object): Promise<unknown> {
    const service = platform.facebook ?? platform.facebookSdk;
    return this.closed('FB POST Request', service?.dialog(options));
  }

  qPostFBInvite(options: object): Promise<unknown> {
    const { facebook, facebookSdk } = platform;
    return this.closed('FB POST Invite', facebook ? facebook.inviteDialog(options) : facebookSdk?.dialog(options));
  }

  /** Facebook takes no notifications from a client: nothing is sent, and the promise never settles. */
  qPostNotification(_options: object): Promise<never> {
    return new Promise(() => {});
  }

  private async closed(what: string, dialog?: Promise<unknown>): Promise<unknown> {
    if (!dialog) return this.refuse('FB SDK Not Found');
    try {
      const result = await dialog;
      this.framework.log(`ZEPSocial :: ${what} Successful`);
      return result;
    } catch (failure) {
      if (/cancell?ed/.test(failureText(failure))) return false;
      return this.failed(`${what} Failed`)(failure);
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

  /** For a promise's `catch`: reports the failure and passes it on. */
  private failed(what: string) {
    return (failure: unknown): never => {
      this.framework.err(`ZEPSocial :: ${what}`, failure);
      throw failure;
    };
  }
}

export const ZEPSocial = new Social();
