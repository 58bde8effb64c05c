import { platform } from '../../../platform';
import { askInBackground } from '../../views/requests';
import type { CheckVersionAnswer } from '../answers';
import type { Orrin } from '../orrin';

/** The first four parts of a version number. */
type VersionInfo = Record<'major' | 'minor' | 'sub' | 'patch', string>;

export interface AvailableUpdate {
  current: VersionInfo;
  target: VersionInfo;
  can_close: boolean;
  desc: string;
  update_bullets?: CheckVersionAnswer['update_bullets'];
}

declare module '../../../framework/events' {
  interface AppEvents {
    update_available: AvailableUpdate;
  }
}

/** Checks whether the app store has a newer version. */
export const versionCheck = {
  async qCheckVersion(this: Orrin): Promise<void> {
    const { framework } = this;
    if (!framework.isNativeApp() || framework.config('env') === 'dev') return;
    const ios = framework.currentTarget() === 'ios' && {
      app_id: framework.config('platform.ios.app_id'),
      os_version: platform.device?.version,
    };
    const data = { ...ios, current_version_string: framework.config('version') };
    const answer = await askInBackground('check_version/', { dont_track: true, data });
    if (answer) this.parseMobileVersionInfo(answer);
  },

  /** Sends `update_available` if the store has a newer version. */
  parseMobileVersionInfo(this: Orrin, { version, can_close, desc, update_bullets }: CheckVersionAnswer): void {
    if (!version || typeof version !== 'string' || can_close === undefined || desc === undefined) return;
    const current = this.buildVersionInfo(this.framework.config('version'));
    const target = this.buildVersionInfo(version);
    if (!this.checkUpdateAvailable(current, target)) return;
    this.framework.notify('update_available', 'app', { current, target, can_close, desc, update_bullets });
  },

  buildVersionInfo(version: string): VersionInfo {
    const [major = '0', minor = '0', sub = '0', patch = '0'] = version.split('.');
    return { major, minor, sub, patch };
  },

  checkUpdateAvailable(this: Orrin, current: VersionInfo, target: VersionInfo): boolean {
    return this.compareVersions(joined(current), joined(target)) === -1;
  },

  /**
   * Returns 1 if `a` is newer than `b`, -1 if it is older, and 0 if both are the same. If one continues the other, as
   * 1.2.1 continues 1.2, the longer one is newer. Returns false if one of them isn't a text.
   */
  compareVersions(this: Orrin, a: unknown, b: unknown): 1 | -1 | 0 | false {
    if (typeof a !== 'string' || typeof b !== 'string') return false;
    const [left, right] = [partsOf(a), partsOf(b)];
    for (const [index, part] of left.entries()) {
      const other = right[index] ?? Number.NaN;
      if (part > other) return 1;
      if (part < other) return -1;
    }
    return Math.sign(left.length - right.length) as 1 | -1 | 0;
  },
};

const partsOf = (version: string): number[] => version.split('.').map((part) => Number.parseInt(part, 10));

const joined = ({ major, minor, sub, patch }: VersionInfo): string => [major, minor, sub, patch].join('.');
