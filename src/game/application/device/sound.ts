import type { Orrin } from '../orrin';

export type SoundKey = keyof typeof import('../../config').GameConfig.sounds;

const MUSIC = ['bg_music', 'bg_atmosphere'] as const;

/** The track that plays, and those that the next one is drawn from. */
interface Rotation {
  current: SoundKey;
  next: SoundKey[];
}
const ROTATION_KEY = 'backgroundMusicObject';
const FIRST_ROTATION: Rotation = {
  current: 'bg_music',
  next: ['bg_atmosphere', 'bg_atmosphere', 'bg_music', 'bg_atmosphere'],
};

/** Music and effects. Nobody is told when a sound can't be played. */
export const sound = {
  /** Loads all sounds and starts the music. False where sounds are switched off for everybody. */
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

  /** As the player's settings say; false when they don't. */
  async qSetBackgroundMusicVolume(this: Orrin): Promise<boolean> {
    return setVolume(this, MUSIC, this.fetchSettings().audio?.music_volume);
  },

  async qSetSoundFXVolume(this: Orrin): Promise<boolean> {
    const effects = Object.keys(this.framework.config('sounds')).filter((key) => !isMusic(key));
    return setVolume(this, effects, this.fetchSettings().audio?.snd_fx_volume);
  },

  /** Also without a connection: a phone that wakes up finds its network a moment later, and nobody asks again. */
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

  /** `force` is for music that the player has just switched off. */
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

/** Older versions of the game kept a single text as `next`. */
function rotation({ framework }: Orrin): Rotation {
  const stored = framework.getObject<Rotation>(ROTATION_KEY);
  if (stored && Array.isArray(stored.next)) return stored;
  framework.writeObject(ROTATION_KEY, FIRST_ROTATION);
  return FIRST_ROTATION;
}
