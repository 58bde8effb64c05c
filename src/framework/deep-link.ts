import type { Config } from './config';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';
import { logText } from './secrets';

/** The link that opened the app, as a route and parameters. It is stored until `checkDeepLink` reads it. */
export class DeepLink {
  redirect: string[] | false = false;
  redirect_vars: Record<string, unknown> | false = false;

  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
  ) {}

  checkDeepLink(deleteStored = true): void {
    this.clearDeepLink();
    const link = this.storage.getString('open_url');
    const data = this.storage.getObject('open_url_data');
    this.logger.log(`DeepLink :: Open Url result [${link}]`);
    if (link) this.parseDeepLink(link, data);
    if (!deleteStored) return;
    this.storage.deleteItem('open_url');
    this.storage.deleteItem('open_url_data');
  }

  getDeepLinkArray(): string[] | false {
    return this.redirect;
  }

  getDeepLinkParams(): Record<string, unknown> | false {
    return this.redirect_vars;
  }

  clearDeepLink(): void {
    this.redirect = false;
    this.redirect_vars = false;
  }

  /** The attribution service's `data` overrides the link's own parameters. */
  parseDeepLink(link: string, data: object | false = false): void {
    this.logger.log(`DeepLink :: Parsing Deep Link [${link}]`);
    this.clearDeepLink();
    const text = this.withoutHost(link).replace(/^\/+|\/+$/g, '');
    if (!text) return;
    const [path = '', query = ''] = text.split('?');
    const params = { ...parametersIn(query), ...data };
    const route = segmentsOf(path.replace(/\/$/, ''));
    if (Object.keys(params).length) this.redirect_vars = params;
    if (route.length) this.redirect = route;
    this.logger.log(
      `DeepLink :: Parsed Deep Link [${logText(this.redirect)}] with params [${logText(this.redirect_vars)}]`,
    );
  }

  /** Returns the part after the host, up to where the host is repeated. Links without a host stay as they are. */
  private withoutHost(link: string): string {
    const hosts = [
      this.config.fetch('branch.universal_link_domain'),
      this.config.fetch('branch.custom_link_domain'),
      this.config.fetch('branch.branch_link_domain'),
      '://',
    ];
    const host = hosts.find((name) => name && link.includes(name));
    return host ? (link.split(host)[1] ?? '') : link;
  }
}

/** Returns the parameters without decoding their values. */
function parametersIn(query: string): Record<string, string> {
  const pairs = query.split('&').map((piece) => piece.split('='));
  return Object.fromEntries(pairs.filter(([name, value]) => name && value));
}

/** Returns the parts of the route. Some links have the address of the game's page on a social network before it. */
function segmentsOf(path: string): string[] {
  const segments = path.split('/');
  if (!path.includes('http')) return segments;
  return segments.slice(segments[3] === 'apps' ? 5 : 4);
}
