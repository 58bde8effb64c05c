import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';
import type { SoundKey } from './sound';

let framework: Framework;
/** What the player hears of: "play bg_music", and the volumes. */
let media: string[];
let endOf: Partial<Record<SoundKey, () => void>>;

beforeEach(async () => {
  framework = await openPage();
  [media, endOf] = [[], {}];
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
afterEach(() => {
  vi.restoreAllMocks();
});

test('at the start all sounds are loaded, set to their volume, and the music plays from track to track', () => {
  expect(OrrinMobile.preloadAudio()).toBe(true);
  expect(Object.keys(endOf)).toHaveLength(17);
  expect(media.filter((call) => call.startsWith('qSetVolume') && call.endsWith(' 0.5'))).toHaveLength(17);
  expect(media.at(-1)).toBe('qPlay bg_music');

  vi.spyOn(Math, 'random').mockReturnValue(0);
  endOf.bg_music?.();
  expect(media.at(-1)).toBe('qPlay bg_atmosphere');
  OrrinMobile.pauseBackgroundMusic();
  expect(media.at(-1)).toBe('qPause bg_atmosphere');
  expect(endOf.level_up).toBeUndefined();
});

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
])('%s', (_when, prepare, heard) => {
  // A text is what an older version kept as the next tracks.
  framework.writeObject('backgroundMusicObject', { current: 'bg_atmosphere', next: 'bg_atmosphere' });
  prepare();
  OrrinMobile.playBackgroundMusic();
  OrrinMobile.playSoundEffect('level_up');
  OrrinMobile.pauseBackgroundMusic();
  OrrinMobile.pauseBackgroundMusic(true);
  expect(media).toEqual(heard);
});

const turnOff = (kind: string) =>
  vi.spyOn(OrrinMobile, 'isFeatureEnabled').mockImplementation((key) => key !== `audio.${kind}`);

test.each([undefined, -0.1, 1.1])('the volume %s changes nothing', async (volume) => {
  vi.spyOn(OrrinMobile, 'fetchSettings').mockReturnValue({ audio: { snd_fx_volume: volume } });
  expect(await OrrinMobile.qSetSoundFXVolume()).toBe(false);
  expect(media).toEqual([]);
});
