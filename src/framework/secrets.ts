import { withoutSecrets } from '../platform/secrets';

/** Returns a value as JSON for the log, without credentials. */
export function logText(value: unknown): string {
  try {
    return JSON.stringify(withoutSecrets(value)) ?? 'undefined';
  } catch {
    return "''";
  }
}

/** Returns the part of an answer that may be logged. Text that isn't JSON is left out: it may contain credentials. */
export function answerForLog(answer: unknown): unknown {
  if (typeof answer !== 'string') return answer;
  try {
    const record: unknown = JSON.parse(answer);
    return typeof record === 'object' ? record : undefined;
  } catch {
    return undefined;
  }
}

/** Parses JSON. The browser's own error message would quote the text, which may contain credentials. */
export function parseJson(text: unknown): unknown {
  try {
    return JSON.parse(String(text));
  } catch {
    throw new SyntaxError('the text is not JSON');
  }
}
