/** The player of one sound file. */
export interface SoundPlayer {
  src: string;
  play(options: { playAudioWhenScreenIsLocked: boolean }): void;
  pause(): void;
  stop(): void;
  /** 0 to 1 */
  setVolume(volume: number): void;
  release(): void;
  /** Whether another app plays audio. */
  isOtherAudioPlaying(): Promise<boolean>;
}

export interface Sound {
  /** `onEnd` runs each time the sound has played to its end, `onFail` if it can't be played. */
  create(path: string, onEnd: () => void, onFail?: (error: unknown) => void): SoundPlayer;
}
