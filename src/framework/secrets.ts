import { withoutSecrets } from '../platform/secrets';

/** The JSON text of a log line, without credentials. */
export function logText(value: unknown): string {
  try {
    return JSON.stringify(withoutSecrets(value)) ?? 'undefined';
  } catch {
    return "''";
  }
}

/** What a log may show of an answer: the record in it. Nobody can tell what other text holds. */
export function answerForLog(answer: unknown): unknown {
  if (typeof answer !== 'string') return answer;
  try {
    const record: unknown = JSON.parse(answer);
    return typeof record === 'object' ? record : undefined;
  } catch {
    return undefined;
  }
}

/** The parser's own message would quote the text, and with it maybe a credential, wherever it is logged. */
export function parseJson(text: unknown): unknown {
  try {
    return JSON.parse(String(text));
  } catch {
    throw new SyntaxError('the text is not JSON');
  }
}
