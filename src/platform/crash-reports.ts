import {
  BrowserClient,
  browserTracingCoreIntegration,
  captureException,
  captureMessage,
  dedupeIntegration,
  defaultStackParser,
  type ErrorEvent,
  eventFiltersIntegration,
  getCurrentScope,
  globalHandlersIntegration,
  httpContextIntegration,
  linkedErrorsIntegration,
  makeFetchTransport,
  type Span,
  setUser,
  startInactiveSpan,
} from '@sentry/browser';
import { withoutSecrets } from './secrets';

export type ReportLevel = 'warning' | 'error' | 'info';

/** A time measurement, which runs until `finish` is called. */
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

export interface CrashReportSettings {
  /** Address that receives the reports. If it is empty, nothing is reported. */
  dsn: string;
  environment?: string;
  attachStacktrace?: boolean;
  /** Share of errors that are reported, from 0 to 1. */
  sampleRate?: number;
  /** Share of time measurements that are reported, from 0 to 1. */
  tracesSampleRate?: number;
}

/** Starts reporting errors. `sourceMaps` is the address of the folder with the scripts' source maps. */
export function reportCrashes(settings: CrashReportSettings, sourceMaps: string): CrashReports | undefined {
  if (!settings.dsn) return undefined;
  const client = new BrowserClient({
    ...settings,
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    // Console messages, requests and taps aren't recorded: they could contain credentials.
    integrations: [
      eventFiltersIntegration(),
      globalHandlersIntegration(),
      linkedErrorsIntegration(),
      dedupeIntegration(),
      httpContextIntegration(),
      browserTracingCoreIntegration(),
    ],
    // Removes credentials from every report, including those of uncaught errors.
    beforeSend: ({ message, exception, extra, contexts, request, ...event }) => {
      const cleaned = withoutSecrets({ message, exception, extra, contexts, request }) as object;
      return withSourceMaps({ ...event, ...cleaned }, sourceMaps);
    },
    beforeSendSpan: (span) => withoutSecrets(span) as typeof span,
  });
  getCurrentScope().setClient(client);
  client.init();
  return {
    captureException,
    captureMessage: (text, extra, level) => captureMessage(text, { extra, level }),
    startTransaction: (name) => trace(startInactiveSpan({ name, forceTransaction: true })),
    setScope({ release, userId }) {
      if (release) client.getOptions().release = release;
      setUser(userId ? { id: userId } : null);
    },
  };
}

/** Points stack traces to the folder with the source maps. On devices, they contain local paths instead. */
function withSourceMaps(event: ErrorEvent, folder: string): ErrorEvent {
  const frames = event.exception?.values?.flatMap(({ stacktrace }) => stacktrace?.frames ?? []) ?? [];
  for (const frame of frames) {
    if (frame.filename) frame.filename = folder + frame.filename.split('/').pop();
  }
  return event;
}

function trace(span: Span): Trace {
  return {
    startChild: (kind) => trace(startInactiveSpan({ name: kind, op: kind, parentSpan: span })),
    finish: () => span.end(),
  };
}
