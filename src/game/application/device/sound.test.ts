/*
 * Replaces the framework's `plugin` with a recorder, so that no sound is played and the tests can
 * compare calls. Preloading fills `endOf`, and other operations are added to `media` as texts in
 * the order in which they happen. The real settings and rotation code runs in between, so a test
 * prepares its state first, then calls the sound methods and reads `media`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';
import type { SoundKey } from './sound';

let framework: Framework;
/** Calls to the media plug-in, such as "qPlay bg_music". */
let media: string[];
/**
 * Calling an entry acts as if that sound had reached its end. Effects have a key but no function,
 * because they are loaded without a callback.
 */
let endOf: Partial<Record<SoundKey, () => void>>;

beforeEach(async () => {
  framework = await openPage();
  [media, endOf] = [[], {}];
  // The trim removes the space that a missing detail leaves: "qPlay bg_music " becomes "qPlay
  // bg_music".
  vi.spyOn(framework, 'plugin').mockImplementation(((_name: string, operation: string, args: unknown[]) => {
    const [key, detail, onEnd] = args as [SoundKey, unknown, { execute(): void } | undefined];
    if (operation === 'qPreload') endOf[key] = onEnd && (() => onEnd.execute());
    else media.push([operation, key, detail].join(' ').trim());
  }) as never);
  Object.assign(OrrinMobile, { framework });
  framework.setConfig('base_url', 'http://game.test/');
  window.isAppBackgrounded = false;
  OrrinMobile.initializeSettings();
});
// `OrrinMobile` is shared by the tests, so a spy left on it would change the next one.
afterEach(() => {
  vi.restoreAllMocks();
});

test('the start loads all sounds, sets their volume and plays one track after the other', () => {
  expect(OrrinMobile.preloadAudio()).toBe(true);
  expect(Object.keys(endOf)).toHaveLength(17);
  expect(media.filter((call) => call.startsWith('qSetVolume') && call.endsWith(' 0.5'))).toHaveLength(17);
  expect(media.at(-1)).toBe('qPlay bg_music');

  // With 0, the first entry of `next` is picked, which is "bg_atmosphere".
  vi.spyOn(Math, 'random').mockReturnValue(0);
  endOf.bg_music?.();
  expect(media.at(-1)).toBe('qPlay bg_atmosphere');
  OrrinMobile.pauseBackgroundMusic();
  expect(media.at(-1)).toBe('qPause bg_atmosphere');
  expect(endOf.level_up).toBeUndefined();
});

// Each row lists the calls that remain. The last "qPause" comes from the forced pause, which is
// sent even when music or all sounds are off. In the background neither the music nor the effect
// starts, but both pauses still go out.
test.each<[string, () => void, string[]]>([
  ['in the foreground', () => {}, ['qPlay bg_music', 'qPlay level_up', 'qPause bg_music', 'qPause bg_music']],
  ['in the background', () => (window.isAppBackgrounded = true), ['qPause bg_music', 'qPause bg_music']],
  [
    'without a connection',
    () => vi.spyOn(framework, 'isConnected').mockReturnValue(false),
    ['qPlay bg_music', 'qPause bg_music', 'qPause bg_music'],
  ],
  ['without music', () => turnOff('music'), ['qPlay level_up', 'qPause bg_music']],
  ['without effects', () => turnOff('snd_fx'), ['qPlay bg_music', 'qPause bg_music', 'qPause bg_music']],
  ['without sounds', () => framework.setConfig('sounds_enabled', false), ['qPause bg_music']],
])('sounds that play %s', (_when, prepare, heard) => {
  // Older versions stored a text in `next`.
  framework.writeObject('backgroundMusicObject', { current: 'bg_atmosphere', next: 'bg_atmosphere' });
  // The stored text makes the rotation start over, so "bg_music" is expected although
  // "bg_atmosphere" was stored.
  prepare();
  OrrinMobile.playBackgroundMusic();
  OrrinMobile.playSoundEffect('level_up');
  OrrinMobile.pauseBackgroundMusic();
  OrrinMobile.pauseBackgroundMusic(true);
  expect(media).toEqual(heard);
});

/**
 * Settings other than the named one count as switched on.
 */
const turnOff = (kind: string) =>
  vi.spyOn(OrrinMobile, 'isFeatureEnabled').mockImplementation((key) => key !== `audio.${kind}`);

// An undefined volume falls back to -1, so the range check rejects it just like -0.1.
test.each([undefined, -0.1, 1.1])('the invalid volume %s is ignored', async (volume) => {
  vi.spyOn(OrrinMobile, 'fetchSettings').mockReturnValue({ audio: { snd_fx_volume: volume } });
  expect(await OrrinMobile.qSetSoundFXVolume()).toBe(false);
  expect(media).toEqual([]);
});
