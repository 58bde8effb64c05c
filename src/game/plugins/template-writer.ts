import mustache from 'mustache';

type Render = Parameters<mustache.Writer['renderSection']>;
type Token = [kind: string, name: string, start: number, end: number, inside?: Token[]];

/** The server writes a no as text, too. */
const NO: unknown[] = ['0', 'false'];

/**
 * Reads flags for templates: `{{#online}}` stays out for "0" as it does for 0. What the template also prints is no
 * flag but a number or a word: `{{#attack}}{{attack}}{{/attack}}` shows the "0".
 */
class TemplateWriter extends mustache.Writer {
  private flags = new WeakSet<object>();
  private known = new WeakSet<object>();

  override parse(...template: Parameters<mustache.Writer['parse']>): Token[] {
    const tokens: Token[] = super.parse(...template);
    if (!this.known.has(tokens)) this.findFlags(tokens);
    return tokens;
  }

  override renderSection(...section: Render): string {
    return this.saysNo(section) ? '' : super.renderSection(...section);
  }

  override renderInverted(...section: Render): string {
    const [token, ...rest] = section;
    return this.saysNo(section) ? this.renderTokens(token[4] as never, ...rest) : super.renderInverted(...section);
  }

  private saysNo([token, context]: Render): boolean {
    return this.flags.has(token) && NO.includes(context.lookup(`${token[1]}`));
  }

  /** The library keeps what it has parsed, so this runs once for each template. */
  private findFlags(tokens: Token[]): void {
    this.known.add(tokens);
    const all = flatten(tokens);
    const printed = new Set(all.filter(([kind]) => kind === 'name' || kind === '&').map(([, name]) => name));
    for (const token of all) if (!printed.has(token[1])) this.flags.add(token);
  }
}

const flatten = (tokens: Token[]): Token[] =>
  tokens.flatMap((token) => [token, ...(Array.isArray(token[4]) ? flatten(token[4]) : [])]);

export const templateWriter = new TemplateWriter();
