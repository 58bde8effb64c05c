/*
 * Checks that credentials disappear from nested data, plain text and error messages, and that
 * logText copes with circular references and class instances.
 */
import { expect, test } from 'vitest';
import { withoutSecrets } from '../platform/secrets';
import { logText } from './secrets';

test('credentials are removed from a copy of the data, at any depth', () => {
  const answer = {
    access_token: 'a',
    name: 'Ylva',
    options: [{ data: { email: 'ylva@example.com', pass: 'hunter2', password_1: 'hunter3', signedRequest: 's' } }],
  };
  expect(withoutSecrets(answer)).toEqual({ name: 'Ylva', options: [{ data: { email: 'ylva@example.com' } }] });
  // The caller still needs its token, so the original must stay unchanged.
  expect(answer.access_token).toBe('a');
});

// A value is cut up to its real end: past an escaped quote in JSON, but no further than "&" or "#"
// in an address. Names that merely contain "pass", such as "bypass", stay readable.
test.each([
  ['Push {"to":"Ylva","access_token":"s3cret","n":1}', 'Push {"to":"Ylva","access_token":…,"n":1}'],
  [String.raw`{"text":"{\"pass\":\"s3cret\",\"n\":1}"}`, String.raw`{"text":"{\"pass\":…\",\"n\":1}"}`],
  [String.raw`{"password":"quo\"te, s3cret"}`, '{"password":…}'],
  ['https://example.com/?signed_request=s3cret&tag=a#top', 'https://example.com/?signed_request=…&tag=a#top'],
  ['email=ylva&password_1=s3cret&password_2=s3cret&sr=s3cret', 'email=ylva&password_1=…&password_2=…&sr=…'],
  ['bypass=1 and battle_pass:2 open the battle pass', 'bypass=1 and battle_pass:2 open the battle pass'],
])('credentials are removed from text: %s', (text, cleaned) => {
  expect(withoutSecrets(text)).toBe(cleaned);
  expect(withoutSecrets([new Error(text)])).toMatchObject([{ message: cleaned }]);
});

test('data with circular references can be logged', () => {
  const view: Record<string, unknown> = { name: 'quests' };
  view.parent = view;
  // The circular field is dropped. If it were kept, JSON.stringify would throw and logText would
  // return two quotes instead of the name.
  expect(logText(view)).toBe('{"name":"quests"}');
});

test('only the plain values of class instances are logged', () => {
  class View {
    view_id = 'v7';
    framework = { big: true };
    clean() {}
  }
  // Inside the instance the object and the method are left out, while the plain object and the
  // array around it are kept.
  expect(logText({ args: [new View()] })).toBe('{"args":[{"view_id":"v7"}]}');
});
