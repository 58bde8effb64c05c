import type { Config } from './config';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';
import { logText } from './secrets';

/** The link that opened the app, as a route and its parameters. It waits in the storage until somebody asks. */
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

  /** `data` came with the link from the attribution service, and wins over the link's own parameters. */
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

  /** What stands between the first and the second mention of the host. A bare path has none and stays whole. */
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

/** Values stay as they came, percent escapes included. */
function parametersIn(query: string): Record<string, string> {
  const pairs = query.split('&').map((piece) => piece.split('='));
  return Object.fromEntries(pairs.filter(([name, value]) => name && value));
}

/** Links to the game's page inside a social network name that page before the route. */
function segmentsOf(path: string): string[] {
  const segments = path.split('/');
  if (!path.includes('http')) return segments;
  return segments.slice(segments[3] === 'apps' ? 5 : 4);
}
