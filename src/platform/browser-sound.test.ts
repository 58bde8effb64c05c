import { expect, test, vi } from 'vitest';
import { browserSound } from './browser-sound';

test('a sound that the browser blocks before the first tap starts with that tap, unless it was paused', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  play.mockRejectedValueOnce(new DOMException('no tap yet', 'NotAllowedError'));
  play.mockRejectedValueOnce(new DOMException('no tap yet', 'NotAllowedError'));
  const [music, effect] = ['music.mp3', 'effect.mp3'].map((file) => browserSound.create(file, () => {}));
  music?.play({ playAudioWhenScreenIsLocked: false });
  effect?.play({ playAudioWhenScreenIsLocked: false });
  effect?.pause();
  await Promise.allSettled(play.mock.results.map(({ value }) => value));

  play.mockClear();
  window.dispatchEvent(new Event('pointerup'));
  expect(play.mock.contexts.map((audio) => (audio as HTMLAudioElement).src)).toEqual([
    new URL('music.mp3', location.href).href,
  ]);
});
