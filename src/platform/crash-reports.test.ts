import { afterEach, expect, test, vi } from 'vitest';
import { platform, startCrashReports } from './index';

afterEach(() => vi.unstubAllGlobals());

test('without an address for the reports, there is no reporting service', () => {
  startCrashReports({ dsn: '' }, '');
  expect(platform.crashReports).toBeUndefined();
});

test('reports point to the source maps and contain no credentials', async () => {
  const sent: string[] = [];
  const fetch = (_address: string, { body }: { body: string }) => {
    sent.push(body);
    return Promise.resolve(new Response());
  };
  // The reporting library ignores a `fetch` that doesn't look like the browser's own.
  fetch.toString = () => 'function fetch() { [native code] }';
  vi.stubGlobal('fetch', fetch);

  startCrashReports({ dsn: 'https://key@reports.example.com/4', tracesSampleRate: 0 }, 'https://maps.example.com/');
  platform.crashReports?.setScope({ release: '3.34.3.0', userId: '77' });
  platform.crashReports?.captureException(new Error('no such quest'));

  await vi.waitFor(() => expect(sent.join()).toContain('no such quest'));
  const report = JSON.parse(sent.join().split('\n')[2] ?? '');
  expect(report).toMatchObject({ release: '3.34.3.0', user: { id: '77' } });
  const frames: { filename: string }[] = report.exception.values[0].stacktrace.frames;
  expect(frames.at(-1)?.filename).toMatch(/^https:\/\/maps\.example\.com\/crash-reports\.test\.ts/);

  platform.crashReports?.captureException(new Error('load_user/?access_token=s3cret&lvl=7 failed'));
  platform.crashReports?.captureException({ status: 503, data: { pass: 's3cret' } });
  await vi.waitFor(() => expect(sent.join()).toContain('503'));
  expect(sent.join()).not.toContain('s3cret');
});
