import mustache from 'mustache';
import { isRecord } from './is-record';
import { safeMarkup } from './safe-markup';

type Render = Parameters<mustache.Writer['renderSection']>;
type Token = [kind: string, name: string, start: number, end: number, inside?: Token[]];

/** The server also sends "false" as text. */
const FALSE_TEXTS: unknown[] = ['0', 'false'];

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
 * Reads flags in templates: `{{#online}}` skips its content for "0" as it does for 0. A variable that the template also
 * prints isn't a flag: `{{#attack}}{{attack}}{{/attack}}` shows "0".
 *
 * Reads lists that the server sends as a map of indexes: `{{#items}}` treats both the same. Null entries are skipped.
 *
 * Formats the server's texts: `{{msg}}` draws "<b>Sold</b>&nbsp;out" with a bold word and a space. Attributes get the
 * plain text.
 */
class TemplateWriter extends mustache.Writer {
  private flags = new WeakSet<object>();
  private inspected = new WeakSet<object>();
  private serverTexts = new WeakSet<object>();

  override parse(...template: Parameters<mustache.Writer['parse']>): Token[] {
    const tokens: Token[] = super.parse(...template);
    if (!this.inspected.has(tokens)) this.inspect(tokens);
    return tokens;
  }

  override escapedValue(...variable: Parameters<mustache.Writer['escapedValue']>): string {
    const [token, context] = variable;
    const text = this.serverTexts.has(token) && context.lookup(`${token[1]}`);
    return typeof text === 'string' && /[<&]/.test(text) ? safeMarkup(text) : super.escapedValue(...variable);
  }

  override renderSection(...section: Render): string {
    if (this.isOff(section)) return '';
    const [token, context, ...rest] = section;
    const value = context.lookup(`${token[1]}`);
    if (!Array.isArray(value) && !isIndexMap(value)) return super.renderSection(...section);
    const draw = (entry: unknown) =>
      entry === null ? '' : this.renderTokens(token[4] as never, context.push(entry), ...rest);
    return Object.values(value).map(draw).join('');
  }

  override renderInverted(...section: Render): string {
    const [token, ...rest] = section;
    return this.isOff(section) ? this.renderTokens(token[4] as never, ...rest) : super.renderInverted(...section);
  }

  private isOff([token, context]: Render): boolean {
    const value = context.lookup(`${token[1]}`);
    return (this.flags.has(token) && FALSE_TEXTS.includes(value)) || (isIndexMap(value) && !Object.keys(value).length);
  }

  /** Finds the flags and the server's texts. The library caches parsed templates, so this runs once for each. */
  private inspect(tokens: Token[]): void {
    this.inspected.add(tokens);
    const all = flatten(tokens);
    let before = '';
    for (const token of all) {
      const [kind, name] = token;
      if (kind === 'text') before += name;
      else if (kind === 'name' && SERVER_TEXTS.has(name) && !OPEN_ATTRIBUTE.test(before)) this.serverTexts.add(token);
    }
    const printed = new Set(all.filter(([kind]) => kind === 'name' || kind === '&').map(([, name]) => name));
    for (const token of all) if (!printed.has(token[1])) this.flags.add(token);
  }
}

const isIndexMap = (value: unknown): value is object =>
  isRecord(value) && Object.keys(value).every((key) => /^\d+$/.test(key));

const flatten = (tokens: Token[]): Token[] =>
  tokens.flatMap((token) => [token, ...(Array.isArray(token[4]) ? flatten(token[4]) : [])]);

export const templateWriter = new TemplateWriter();
