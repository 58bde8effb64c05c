import { beforeEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../platform';
import type { SoundPlayer } from '../../platform/sound';
import { openPage } from '../../testing/page';
import { ZEPMedia } from './zep-media';

/** The files that the device has played, in order. */
let played: string[];
/** Functions that let a file play to its end, by path. */
let end: Record<string, () => void>;
let otherAppPlays: boolean;

async function openDevice(name: string, shell: Platform = {}) {
  const create = (src: string, onEnd: () => void): SoundPlayer => {
    end[src] = onEnd;
    return {
      src,
      play: () => played.push(src),
      pause: vi.fn(),
      stop: vi.fn(),
      setVolume: vi.fn(),
      release: vi.fn(),
      isOtherAudioPlaying: async () => otherAppPlays,
    };
  };
  const device = { platform: name, model: '', version: '', manufacturer: '', uuid: '' };
  const framework = await openPage({ device, sound: { create }, ...shell });
  framework.setConfig('sound_overlap_whitelist', ['sounds/music.mp3']);
  ZEPMedia.init(framework);
  return framework;
}

beforeEach(() => {
  ZEPMedia.sounds.clear();
  [played, end, otherAppPlays] = [[], {}, false];
});

test.each<[string, Platform, string[]]>([
  ['iOS', {}, ['music', 'level_up']],
  ['Android', {}, ['music', 'level_up', 'button']],
  ['Android', { amazonStore: { present: true } }, ['music', 'level_up', 'button']],
])(
  'on %s %o, effects play over music, but over each other only if the device mixes sounds',
  async (name, shell, heard) => {
    await openDevice(name, shell);
    for (const key of ['music', 'level_up', 'button']) {
      ZEPMedia.qPreload(key, `sounds/${key}.mp3`);
      ZEPMedia.qPlay(key);
    }
    const folder = name === 'Android' ? '/android_asset/www/' : '';
    expect(played).toEqual(heard.map((key) => `${folder}sounds/${key}.mp3`));
  },
);

test('the next effect can play once the first one has ended, and its callback runs', async () => {
  const framework = await openDevice('iOS');
  const next = vi.fn();
  ZEPMedia.qPreload('level_up', 'level_up.mp3', framework.newCallback({ fn: next, scope: {}, args: [] }));
  ZEPMedia.qPreload('button', 'button.mp3');
  ZEPMedia.qPlay('level_up');
  end['level_up.mp3']?.();
  ZEPMedia.qPlay('button');
  expect(played).toEqual(['level_up.mp3', 'button.mp3']);
  expect(next).toHaveBeenCalledOnce();
});

test('music that has to wait for a sound effect starts after it, unless it has been paused', async () => {
  const framework = await openDevice('iOS');
  ZEPMedia.qPreload('music', 'sounds/music.mp3', framework.newCallback({ fn: vi.fn(), scope: {}, args: [] }));
  ZEPMedia.qPreload('level_up', 'level_up.mp3');
  const coincide = () => {
    ZEPMedia.qPlay('level_up');
    ZEPMedia.qPlay('music');
  };
  coincide();
  end['level_up.mp3']?.();
  expect(played).toEqual(['level_up.mp3', 'sounds/music.mp3']);
  coincide();
  ZEPMedia.qPause('music');
  end['level_up.mp3']?.();
  expect(played).toEqual(['level_up.mp3', 'sounds/music.mp3', 'level_up.mp3']);
});

test('music that has to wait for a sound effect also starts when the effect is stopped', async () => {
  const framework = await openDevice('iOS');
  ZEPMedia.qPreload('music', 'sounds/music.mp3', framework.newCallback({ fn: vi.fn(), scope: {}, args: [] }));
  ZEPMedia.qPreload('level_up', 'level_up.mp3');
  ZEPMedia.qPlay('level_up');
  ZEPMedia.qPlay('music');
  ZEPMedia.qStop('level_up');
  expect(played).toEqual(['level_up.mp3', 'sounds/music.mp3']);
});

test('a sound effect that the device stopped in the background does not block later ones', async () => {
  const framework = await openDevice('iOS');
  ZEPMedia.qPreload('level_up', 'level_up.mp3');
  ZEPMedia.qPlay('level_up');
  framework.appActivatingCallback();
  ZEPMedia.qPlay('level_up');
  expect(played).toHaveLength(2);
});

test('the game is silent while another app plays audio, and checks again when the player returns', async () => {
  otherAppPlays = true;
  const framework = await openDevice('Android');
  ZEPMedia.qPreload('music', 'music.mp3', framework.newCallback({ fn: vi.fn(), scope: {}, args: [] }));
  await vi.waitFor(() => expect(ZEPMedia.other_audio).toBe(true));
  ZEPMedia.qPlay('music');
  expect(played).toEqual([]);

  otherAppPlays = false;
  framework.appActivatingCallback();
  await vi.waitFor(() => expect(played).toEqual(['/android_asset/www/music.mp3']));
});
