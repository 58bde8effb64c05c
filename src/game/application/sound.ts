/*
 * Each method here throws an Error with the text 'not built', and those that declare a promise do
 * so at the call itself.
 */
import type { Orrin } from './index';

/**
 * Follows the keys of GameConfig.sounds, so a sound added there is accepted at once. The import is
 * only a type and loads nothing.
 */
export type SoundKey = keyof typeof import('../config').GameConfig.sounds;

/** Music and effects. */
export const sound = {
  preloadAudio(this: Orrin): Promise<false | undefined> {
    throw new Error('not built');
  },

  qSetBackgroundMusicVolume(this: Orrin): Promise<boolean> {
    throw new Error('not built');
  },

  qSetSoundFXVolume(this: Orrin): Promise<boolean> {
    throw new Error('not built');
  },

  playBackgroundMusic(this: Orrin): void {
    throw new Error('not built');
  },

  playNextBackgroundMusic(this: Orrin): void {
    throw new Error('not built');
  },

  pauseBackgroundMusic(this: Orrin, force?: boolean): void {
    throw new Error('not built');
  },

  playSoundEffect(this: Orrin, key: SoundKey): void {
    throw new Error('not built');
  },
};
