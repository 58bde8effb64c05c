import type { Callback } from '../../framework/callback';
import type { EventOn } from '../../framework/events';
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { SoundPlayer } from '../../platform/sound';

interface LoadedSound {
  player: SoundPlayer;
  playing: boolean;
  /** True for music: when a track ends, its callback starts the next one. */
  isMusic: boolean;
}

/** Plays music and sound effects. Sounds are loaded once under a key. */
class Media {
  framework!: Framework;
  sounds = new Map<string, LoadedSound>();
  /** Whether another app is playing audio. The game is silent then. */
  other_audio = false;
  /** A silent sound that only detects whether another app is playing audio. */
  private probe?: SoundPlayer;
  /** Key of the track that can't play yet, because of a sound effect or another app. It starts as soon as it can. */
  private postponedTrack?: string;

  init(framework: Framework): false {
    this.framework = framework;
    framework.subscribe(this, 'system');
    this.probe = platform.sound?.create('', () => {});
    this.checkSystemAudioPlaying();
    return false;
  }

  /** Loads a sound. `onEnd` runs each time it has played to its end. */
  qPreload(key: string, path: string, onEnd?: Callback): true {
    if (!platform.sound) return true;
    this.framework.log(`ZEPMedia :: Preloading Media ${key}`);
    const stopped = () => {
      sound.playing = false;
      this.playPostponedTrack();
    };
    const ended = () => {
      stopped();
      onEnd?.execute([]);
    };
    const file = this.isAndroid() ? `/android_asset/www/${path}` : path;
    const player = platform.sound.create(file, ended, stopped);
    const sound: LoadedSound = { player, playing: false, isMusic: onEnd !== undefined };
    this.sounds.set(key, sound);
    return true;
  }

  qPlay(key: string): true {
    const sound = this.sounds.get(key);
    if (!sound) return true;
    const canPlay = !this.other_audio && !this.isBlocked();
    if (sound.isMusic) this.postponedTrack = canPlay ? undefined : key;
    if (!canPlay) return true;
    this.framework.log(`ZEPMedia :: Playing Media ${key}`);
    sound.playing = true;
    sound.player.play({ playAudioWhenScreenIsLocked: false });
    return true;
  }

  qStop(key: string): true {
    this.interrupt(key, 'stop');
    return true;
  }

  qPause(key: string): true {
    this.interrupt(key, 'pause');
    return true;
  }

  qUnload(key: string): true {
    this.sounds.get(key)?.player.release();
    this.sounds.delete(key);
    return true;
  }

  qSetVolume(key: string, volume: number): true {
    this.sounds.get(key)?.player.setVolume(volume);
    return true;
  }

  checkSystemAudioPlaying(): boolean {
    if (!this.probe) return false;
    this.probe.isOtherAudioPlaying().then(
      (playing) => {
        this.other_audio = playing;
        this.playPostponedTrack();
      },
      () => {
        this.framework.log('ZEPMedia :: The device does not tell whether other audio plays');
        this.playPostponedTrack();
      },
    );
    return true;
  }

  handleEvent(...[event]: EventOn<'system'>): void {
    if (event !== 'app_activating') return;
    // The device stops sounds without a callback while the app is in the background. They must not block others.
    for (const sound of this.sounds.values()) sound.playing = false;
    this.checkSystemAudioPlaying();
  }

  private playPostponedTrack(): void {
    if (this.postponedTrack) this.qPlay(this.postponedTrack);
  }

  private interrupt(key: string, how: 'stop' | 'pause'): void {
    const sound = this.sounds.get(key);
    if (!sound) return;
    sound.playing = false;
    if (this.postponedTrack === key) this.postponedTrack = undefined;
    sound.player[how]();
    this.playPostponedTrack();
  }

  /**
   * Returns whether a playing sound blocks others. Only Android mixes all sounds. Other devices only mix those in
   * `sound_overlap_whitelist`.
   */
  private isBlocked(): boolean {
    if (this.isAndroid()) return false;
    const overlapping = this.framework.config('sound_overlap_whitelist') || [];
    return [...this.sounds.values()].some(({ player, playing }) => playing && !overlapping.includes(player.src));
  }

  private isAndroid(): boolean {
    const target = this.framework.currentTarget();
    return target === 'android' || target === 'amazon-fireos';
  }
}

export const ZEPMedia = new Media();
