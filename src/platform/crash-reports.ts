export type ReportLevel = 'warning' | 'error' | 'info';

/** One measured stretch of work; `finish` ends it. */
export interface Trace {
  startChild(kind: string): Trace;
  finish(): void;
}

export interface CrashReports {
  captureException(error: unknown): void;
  captureMessage(text: string, extra: Record<string, unknown>, level: ReportLevel): void;
  startTransaction(name: string): Trace;
  setScope(scope: { release?: string; userId?: string }): void;
}
