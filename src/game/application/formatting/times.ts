import { ZEPTimer } from '../../plugins';

type TimerArgs = Parameters<typeof ZEPTimer.addTimer>;

/** Returns how long ago a time was, or how soon it will be: "59s", "3h". Invalid times give "NaNd". */
function formatTime(timestamp: number | string): string {
  const age = Math.round(Math.abs(Date.now() / 1000 - Number(timestamp)));
  if (age < 60) return `${Math.max(1, age)}s`;
  if (age < 3600) return `${Math.floor(age / 60)}m`;
  if (age < 86400) return `${Math.floor(age / 3600)}h`;
  return `${Math.floor(age / 86400)}d`;
}

const formatCountdownTime = (seconds: number | string): string => ZEPTimer.getFormattedTime(seconds);
const formatVerboseCountdownTime = (seconds: number | string): string => ZEPTimer.getVerboseFormattedTime(seconds);

/** Starts a countdown. It replaces the one with the same identifier, so a screen can be drawn again. */
function addTimer(...args: TimerArgs): void {
  const [, , , , identifier] = args;
  ZEPTimer.deleteTimer(identifier);
  ZEPTimer.addTimer(...args);
}

export const times = { formatTime, formatCountdownTime, formatVerboseCountdownTime, addTimer };
