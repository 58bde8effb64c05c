import { beforeEach, expect, test, vi } from 'vitest';
import { handleOpenURL, trackLaunch } from './life-cycle';
import { fitViewport } from './viewport';

beforeEach(() => localStorage.clear());

test('a new link deletes the data stored with an earlier one', () => {
  handleOpenURL('skarnvaldapp://quest', { tag: 'spring' });
  handleOpenURL('skarnvaldapp://quest');
  expect({ ...localStorage }).toEqual({ open_url: 'skarnvaldapp://quest', open_url_data: '{"tag":"spring"}' });
  handleOpenURL('skarnvaldapp://clan');
  expect({ ...localStorage }).toEqual({ open_url: 'skarnvaldapp://clan' });
});

test('the first launch is tracked as such, and launches in a test lab are not tracked', () => {
  const logEvent = vi.fn().mockRejectedValue('offline');
  const setEnabled = vi.fn().mockResolvedValue(undefined);
  const launch = (isTestLab: boolean) => {
    window.deviceShell = { build: { isTestLab }, firebaseAnalytics: { logEvent, setEnabled } as never };
    trackLaunch();
  };
  launch(true);
  expect(setEnabled).toHaveBeenCalledWith(false);
  launch(false);
  launch(false);
  expect(logEvent.mock.calls).toEqual([
    ['first_launch', {}],
    ['launch', {}],
  ]);
});

test.each([
  [320, 568, 'iPhone', 1, 'portrait'],
  [375, 667, 'iPhone', 1.17, 'portrait'],
  [375, 667, 'Linux; Android 14', 1.165, 'portrait'],
  [768, 1024, 'iPad', 1.8, 'portrait'],
  [768, 1024, 'iPad', 1.35, 'landscape'],
  [1024, 768, 'Linux; Android 14', 1.345, 'landscape'],
])('a screen of %i by %i points on %s is scaled by %d in %s', (width, height, userAgent, scale, side) => {
  document.body.innerHTML = '<meta id="viewport" name="viewport" content="untouched" />';
  expect(fitViewport({ width, height, orientation: { type: `${side}-primary` } } as Screen, userAgent)).toBe(scale);
  const content = document.getElementById('viewport')?.getAttribute('content');
  expect(content).toContain(scale === 1 ? 'untouched' : `initial-scale=${scale}, maximum-scale=${scale},`);
});
