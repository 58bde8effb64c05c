// What the page writes down for its next start, and reports, before the framework and its modules are there.
import { platform } from '../platform';

export function read(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Whether a flag is set. It counts for this start only. */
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

/** False, and reported, where the store refuses. */
export function write(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch (error) {
    report('Unable to write to local storage', String(error), 'localstorage');
    return false;
  }
}

/** Each kind is sent once for the life of the installation: a failed start fails again a second later. */
export function report(message: string, error: string, kind: string): void {
  console.error(`FrameworkInit :: Error ${message} ${JSON.stringify(error)}`);
  const key = `log_frameworkinit_error_${kind}`;
  if (!platform.crashReports || read(key)) return;
  try {
    localStorage.setItem(key, 'true');
  } catch {}
  platform.crashReports.captureException(new Error(error));
}
