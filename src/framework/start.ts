import type { Platform } from '../platform';
import type { Framework } from './index';

/** The steps from the application's configuration to a framework that is ready for the game. */
export function qInit(framework: Framework, appConfig: object): Promise<true> {
  throw new Error('not built');
}

/** Resolves once the device is connected; it never rejects. */
export function qCheckConnection(framework: Framework): Promise<true> {
  throw new Error('not built');
}

export function isConnected(platform: Platform): boolean {
  throw new Error('not built');
}

/** Keeps no state, so it can be handed on as it is. */
export function setActivityIndicator(text?: string | false, detail?: string | false): void {
  throw new Error('not built');
}

export interface LocalTime {
  time: string;
  hour: number;
  minute: number;
  /** Absent where the locale writes no day period. */
  period?: string;
}
export function qGetLocalTime(platform: Platform): Promise<LocalTime | false> {
  throw new Error('not built');
}

export interface LocalTimezone {
  pattern: string;
  timezone: string;
  utc_offset: number;
  dst_offset: number;
}
export function qGetLocalTimezone(platform: Platform): Promise<LocalTimezone | false> {
  throw new Error('not built');
}
