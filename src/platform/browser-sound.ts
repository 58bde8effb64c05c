import type { Sound, SoundPlayer } from './sound';

class BrowserPlayer implements SoundPlayer {
  private readonly audio = new Audio();
  private shouldPlay = false;

  constructor(
    readonly src: string,
    onEnd: () => void,
    private readonly onFail?: (error: unknown) => void,
  ) {
    // Each sound is loaded only when it is played: loading all at once would delay the first screen's requests.
    this.audio.preload = 'none';
    if (src) this.audio.src = src;
    this.audio.addEventListener('ended', onEnd);
  }

  play(): void {
    this.shouldPlay = true;
    this.audio.play().catch((error: DOMException) => {
      if (error.name === 'NotAllowedError') this.playAtFirstTap();
      else if (error.name !== 'AbortError') this.onFail?.(error);
    });
  }

  pause(): void {
    this.shouldPlay = false;
    this.audio.pause();
  }

  stop(): void {
    this.pause();
    this.audio.currentTime = 0;
  }

  setVolume(volume: number): void {
    this.audio.volume = volume;
  }

  release(): void {
    this.pause();
    this.audio.removeAttribute('src');
  }

  /** Always false: browsers don't tell pages whether other apps play audio. */
  isOtherAudioPlaying(): Promise<boolean> {
    return Promise.resolve(false);
  }

  /** Browsers block sounds until the player's first tap. Starts this one with that tap if it should still play. */
  private playAtFirstTap(): void {
    const retry = () => {
      if (this.shouldPlay) this.play();
    };
    window.addEventListener('pointerup', retry, { capture: true, once: true });
  }
}

export const browserSound: Sound = {
  create: (path, onEnd, onFail) => new BrowserPlayer(path, onEnd, onFail),
};
