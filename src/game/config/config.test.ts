import { expect, test } from 'vitest';
import { AppConfig, GameConfig } from './index';

test('the two configuration tables have no keys in common', () => {
  expect(Object.keys(GameConfig).filter((key) => key in AppConfig)).toEqual([]);
});

test("every sound has a file in the app's package", () => {
  const files = Object.keys(import.meta.glob('/assets/sounds/*.mp3'));
  expect(files.sort()).toEqual(
    Object.values(GameConfig.sounds)
      .map((file) => `/assets/${file}`)
      .sort(),
  );
  expect(Object.values(GameConfig.sounds)).toEqual(expect.arrayContaining(GameConfig.sound_overlap_whitelist));
});
