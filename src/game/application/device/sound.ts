import type { Orrin } from '../orrin';

export type SoundKey = keyof typeof import('../../config').GameConfig.sounds;

const MUSIC = ['bg_music', 'bg_atmosphere'] as const;

/** The current track, and those from which the next one is picked. */
interface Rotation {
  current: SoundKey;
  next: SoundKey[];
}
const ROTATION_KEY = 'backgroundMusicObject';
const FIRST_ROTATION: Rotation = {
  current: 'bg_music',
  next: ['bg_atmosphere', 'bg_atmosphere', 'bg_music', 'bg_atmosphere'],
};

/** Music and sound effects. The player isn't told if a sound can't be played. */
export const sound = {
  /** Loads all sounds and starts the music. Returns false if sounds are disabled for all players. */
  preloadAudio(this: Orrin): boolean {
    const { framework } = this;
    if (!framework.config('sounds_enabled')) return false;
    const playNext = framework.newCallback({ fn: this.playNextBackgroundMusic, scope: this, args: [] });
    for (const [key, file] of Object.entries(framework.config('sounds'))) {
      framework.plugin('ZEPMedia', 'qPreload', [key, file, isMusic(key) ? playNext : undefined]);
    }
    this.qSetBackgroundMusicVolume();
    this.qSetSoundFXVolume();
    this.playBackgroundMusic();
    return true;
  },

  /** Applies the volume of the player's settings. Returns false if they contain none. */
  async qSetBackgroundMusicVolume(this: Orrin): Promise<boolean> {
    return setVolume(this, MUSIC, this.fetchSettings().audio?.music_volume);
  },

  async qSetSoundFXVolume(this: Orrin): Promise<boolean> {
    const effects = Object.keys(this.framework.config('sounds')).filter((key) => !isMusic(key));
    return setVolume(this, effects, this.fetchSettings().audio?.snd_fx_volume);
  },

  /**
   * Plays even without a connection, because a phone that wakes up takes a moment to find its network, and there is no
   * second try.
   */
  playBackgroundMusic(this: Orrin): void {
    if (isOn(this, 'music') && !window.isAppBackgrounded) play(this, rotation(this).current);
  },

  playNextBackgroundMusic(this: Orrin): void {
    if (!isOn(this, 'music')) return;
    const { next } = rotation(this);
    const current = next[Math.floor(Math.random() * next.length)] ?? FIRST_ROTATION.current;
    this.framework.writeObject(ROTATION_KEY, { current, next });
    play(this, current);
  },

  /** Pauses the music. `force` also pauses music that the player has just switched off. */
  pauseBackgroundMusic(this: Orrin, force = false): void {
    if (force || isOn(this, 'music')) this.framework.plugin('ZEPMedia', 'qPause', [rotation(this).current]);
  },

  playSoundEffect(this: Orrin, key: SoundKey): void {
    if (isOn(this, 'snd_fx') && !this.isSleeping()) play(this, key);
  },
};

const isMusic = (key: string): boolean => (MUSIC as readonly string[]).includes(key);

const isOn = (orrin: Orrin, kind: 'music' | 'snd_fx'): boolean =>
  orrin.framework.config('sounds_enabled') && orrin.isFeatureEnabled(`audio.${kind}`);

const play = ({ framework }: Orrin, key: SoundKey) => framework.plugin('ZEPMedia', 'qPlay', [key]);

function setVolume({ framework }: Orrin, keys: readonly string[], volume = -1): boolean {
  if (!framework.config('sounds_enabled') || volume < 0 || volume > 1) return false;
  for (const key of keys) framework.plugin('ZEPMedia', 'qSetVolume', [key, volume]);
  return true;
}

/** Returns the stored rotation. Older versions of the game stored a text in `next`: these start over. */
function rotation({ framework }: Orrin): Rotation {
  const stored = framework.getObject<Rotation>(ROTATION_KEY);
  if (stored && Array.isArray(stored.next)) return stored;
  framework.writeObject(ROTATION_KEY, FIRST_ROTATION);
  return FIRST_ROTATION;
}
