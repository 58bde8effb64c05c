import mustache from 'mustache';
import { safeMarkup } from './formatted';
import { isRecord } from './is-record';

type Render = Parameters<mustache.Writer['renderSection']>;
type Token = [kind: string, name: string, start: number, end: number, inside?: Token[]];

/** The server writes a no as text, too. */
const NO: unknown[] = ['0', 'false'];

/**
 * Template variables that hold a text of the server, which may contain entities and simple markup. Texts and names that
 * players have typed must use other variables, such as `typed` or `name`: those show every character as it was typed.
 */
const SERVER_TEXTS = new Set([
  ...['msg', 'message', 'refusal', 'desc', 'description'],
  ...['tax_msg', 'war_msg', 'warning_msg', 'help_text', 'info_title'],
  ...['bonus_desc', 'card_desc', 'collect_desc', 'complete_desc', 'pass_desc'],
]);

/** Matches a template that ends in the middle of an attribute's value. */
const OPEN_ATTRIBUTE = /=\s*("[^"]*|'[^']*|[^\s"'>]*)$/;

/**
 * Reads flags for templates: `{{#online}}` stays out for "0" as it does for 0. What the template also prints is no
 * flag but a number or a word: `{{#attack}}{{attack}}{{/attack}}` shows the "0".
 *
 * A list may come as a map of its places, an empty one as an empty map: `{{#items}}` reads it like a list. A place
 * that is null is drawn in neither.
 *
 * Formats the texts of the server: `{{msg}}` draws "<b>Sold</b>&nbsp;out" with a bold word and a space. Attributes get the
 * plain text.
 */
class TemplateWriter extends mustache.Writer {
  private flags = new WeakSet<object>();
  private known = new WeakSet<object>();
  private server_texts = new WeakSet<object>();

  override parse(...template: Parameters<mustache.Writer['parse']>): Token[] {
    const tokens: Token[] = super.parse(...template);
    if (!this.known.has(tokens)) this.inspect(tokens);
    return tokens;
  }

  override escapedValue(...variable: Parameters<mustache.Writer['escapedValue']>): string {
    const [token, context] = variable;
    const text = this.server_texts.has(token) && context.lookup(`${token[1]}`);
    return typeof text === 'string' && /[<&]/.test(text) ? safeMarkup(text) : super.escapedValue(...variable);
  }

  override renderSection(...section: Render): string {
    if (this.saysNo(section)) return '';
    const [token, context, ...rest] = section;
    const value = context.lookup(`${token[1]}`);
    if (!Array.isArray(value) && !isPlaces(value)) return super.renderSection(...section);
    const draw = (entry: unknown) =>
      entry === null ? '' : this.renderTokens(token[4] as never, context.push(entry), ...rest);
    return Object.values(value).map(draw).join('');
  }

  override renderInverted(...section: Render): string {
    const [token, ...rest] = section;
    return this.saysNo(section) ? this.renderTokens(token[4] as never, ...rest) : super.renderInverted(...section);
  }

  private saysNo([token, context]: Render): boolean {
    const value = context.lookup(`${token[1]}`);
    return (this.flags.has(token) && NO.includes(value)) || (isPlaces(value) && !Object.keys(value).length);
  }

  /** The library keeps what it has parsed, so this runs once for each template. */
  private inspect(tokens: Token[]): void {
    this.known.add(tokens);
    const all = flatten(tokens);
    let before = '';
    for (const token of all) {
      const [kind, name] = token;
      if (kind === 'text') before += name;
      else if (kind === 'name' && SERVER_TEXTS.has(name) && !OPEN_ATTRIBUTE.test(before)) this.server_texts.add(token);
    }
    const printed = new Set(all.filter(([kind]) => kind === 'name' || kind === '&').map(([, name]) => name));
    for (const token of all) if (!printed.has(token[1])) this.flags.add(token);
  }
}

const isPlaces = (value: unknown): value is object =>
  isRecord(value) && Object.keys(value).every((key) => /^\d+$/.test(key));

const flatten = (tokens: Token[]): Token[] =>
  tokens.flatMap((token) => [token, ...(Array.isArray(token[4]) ? flatten(token[4]) : [])]);

export const templateWriter = new TemplateWriter();
