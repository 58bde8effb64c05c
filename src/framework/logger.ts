import type { Platform } from '../platform';
import type { ReportLevel } from '../platform/crash-reports';
import { withoutSecrets } from '../platform/secrets';
import type { Config } from './config';
import { logText } from './secrets';

const messageText = (message: unknown): string =>
  typeof message === 'string' ? String(withoutSecrets(message)) : logText(message);

export class Logger {
  /** Whether messages are also written to the console. */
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
    console.log(messageText(message));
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

  /** Reports an exception thrown by other code, such as a callback. The console always shows it. */
  exception(message: string, error: unknown): void {
    console.error(message, withoutSecrets(error), messageText(String(error)));
    this.platform.crashReports?.captureException(error);
  }

  private report(level: ReportLevel, message: unknown, data: unknown): void {
    const cleaned = withoutSecrets(data);
    const isRecord = typeof cleaned === 'object' && cleaned !== null && !Array.isArray(cleaned);
    const extra: Record<string, unknown> = isRecord ? { ...cleaned } : { detail: cleaned };
    extra.version = this.config.fetchAll().version;
    const build = this.platform.build?.buildNumber;
    if (build) extra.build = build;
    this.platform.crashReports?.captureMessage(messageText(message), extra, level);
    if (!this.console_log) return;
    console[level === 'warning' ? 'warn' : level](messageText(message));
    console.error(logText(extra));
  }
}
