// Local storage and error reports for the time before the framework has loaded.
import { platform } from '../platform';

export function read(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Returns whether a flag is set, and deletes it, so that it affects only this start. */
export function takeFlag(key: string): boolean {
  const set = read(key) === 'true';
  if (set) remove(key);
  return set;
}

export function remove(key: string): void {
  try {
    localStorage.removeItem(key);
  } catch {}
}

/** Returns false and reports the error if the value can't be stored. */
export function write(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch (error) {
    report('Unable to write to local storage', String(error), 'localstorage');
    return false;
  }
}

/** Sends each kind of report only once per installation: a failing start repeats every second. */
export function report(message: string, error: string, kind: string): void {
  console.error(`FrameworkInit :: Error ${message} ${JSON.stringify(error)}`);
  const key = `log_frameworkinit_error_${kind}`;
  if (!platform.crashReports || read(key)) return;
  try {
    localStorage.setItem(key, 'true');
  } catch {}
  platform.crashReports.captureException(new Error(error));
}
