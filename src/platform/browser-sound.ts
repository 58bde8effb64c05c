import type { Sound, SoundPlayer } from './sound';

class BrowserPlayer implements SoundPlayer {
  private readonly audio = new Audio();
  private wanted = false;

  constructor(
    readonly src: string,
    onEnd: () => void,
    private readonly onFail?: (error: unknown) => void,
  ) {
    // All sounds at once would keep the first screen's requests waiting: each is loaded when it is played.
    this.audio.preload = 'none';
    if (src) this.audio.src = src;
    this.audio.addEventListener('ended', onEnd);
  }

  play(): void {
    this.wanted = true;
    this.audio.play().catch((error: DOMException) => {
      if (error.name === 'NotAllowedError') this.playAtFirstTap();
      else if (error.name !== 'AbortError') this.onFail?.(error);
    });
  }

  pause(): void {
    this.wanted = false;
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

  /** A page can't hear other apps. */
  isOtherAudioPlaying(): Promise<boolean> {
    return Promise.resolve(false);
  }

  /** Browsers keep a page silent until it is tapped. Music that is still wanted then starts with that tap. */
  private playAtFirstTap(): void {
    const retry = () => {
      if (this.wanted) this.play();
    };
    window.addEventListener('pointerup', retry, { capture: true, once: true });
  }
}

export const browserSound: Sound = {
  create: (path, onEnd, onFail) => new BrowserPlayer(path, onEnd, onFail),
};
