import { expect, test } from 'vitest';
import { AppConfig, GameConfig } from './index';

test('neither table replaces an entry of the other', () => {
  expect(Object.keys(GameConfig).filter((key) => key in AppConfig)).toEqual([]);
});

test('every sound has its file in the package', () => {
  const files = Object.keys(import.meta.glob('/assets/sounds/*.mp3'));
  expect(files.sort()).toEqual(
    Object.values(GameConfig.sounds)
      .map((file) => `/assets/${file}`)
      .sort(),
  );
  expect(Object.values(GameConfig.sounds)).toEqual(expect.arrayContaining(GameConfig.sound_overlap_whitelist));
});
