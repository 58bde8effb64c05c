import type { Platform } from '../platform';
import type { ReportLevel } from '../platform/crash-reports';
import { withoutSecrets } from '../platform/secrets';
import type { Config } from './config';
import { logText } from './secrets';

const text = (message: unknown): string =>
  typeof message === 'string' ? String(withoutSecrets(message)) : logText(message);

export class Logger {
  /** The monitor: while off, the console stays quiet. */
  console_log = false;

  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
  ) {}

  activeMonitor(): void {
    this.console_log = true;
  }

  log(message: unknown, extra?: unknown): void {
    if (!this.console_log) return;
    console.log(text(message));
    if (extra !== undefined) console.log(withoutSecrets(extra));
  }

  warn(message: unknown, data?: unknown): void {
    this.report('warning', message, data);
  }

  err(message: unknown, data?: unknown): void {
    this.report('error', message, data);
  }

  info(message: unknown, data?: unknown): void {
    this.report('info', message, data);
  }

  /** An exception caught on behalf of somebody else; it is shown whether the monitor is on or not. */
  exception(message: string, error: unknown): void {
    console.error(message, withoutSecrets(error), text(String(error)));
    this.platform.crashReports?.captureException(error);
  }

  private report(level: ReportLevel, message: unknown, data: unknown): void {
    const cleaned = withoutSecrets(data);
    const isRecord = typeof cleaned === 'object' && cleaned !== null && !Array.isArray(cleaned);
    const extra: Record<string, unknown> = isRecord ? { ...cleaned } : { detail: cleaned };
    extra.version = this.config.fetchAll().version;
    const build = this.platform.build?.buildNumber;
    if (build) extra.build = build;
    this.platform.crashReports?.captureMessage(text(message), extra, level);
    if (!this.console_log) return;
    console[level === 'warning' ? 'warn' : level](text(message));
    console.error(logText(extra));
  }
}
