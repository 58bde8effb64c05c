import { expect, test } from 'vitest';
import { logText, withoutSecrets } from './secrets';

test('credentials are dropped at any depth, from a copy', () => {
  const answer = {
    access_token: 'a',
    name: 'Ylva',
    options: [{ data: { email: 'ylva@example.com', pass: 'hunter2', signedRequest: 's' } }],
  };
  expect(withoutSecrets(answer)).toEqual({ name: 'Ylva', options: [{ data: { email: 'ylva@example.com' } }] });
  expect(answer.access_token).toBe('a');
});

test('data that points back to itself still becomes text', () => {
  const view: Record<string, unknown> = { name: 'quests' };
  view.parent = view;
  expect(logText(view)).toBe('{"name":"quests"}');
});

test('an object with a class shows its plain values, and not all that it holds on to', () => {
  class View {
    view_id = 'v7';
    framework = { big: true };
    clean() {}
  }
  expect(logText({ args: [new View()] })).toBe('{"args":[{"view_id":"v7"}]}');
});
