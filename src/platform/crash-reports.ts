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

export interface CrashReportSettings {
  /** Where reports go. Without it nothing is reported. */
  dsn: string;
  environment?: string;
  attachStacktrace?: boolean;
  /** 0 to 1: the share of failures and of measured transactions that is sent. */
  sampleRate?: number;
  tracesSampleRate?: number;
}

/** `sourceMaps` is the address of the folder that holds the scripts' source maps. */
export function reportCrashes(settings: CrashReportSettings, sourceMaps: string): CrashReports | undefined {
  if (!settings.dsn) return undefined;
  const client = new BrowserClient({
    ...settings,
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    // No trail of console lines, addresses and taps: it could carry credentials.
    integrations: [
      eventFiltersIntegration(),
      globalHandlersIntegration(),
      linkedErrorsIntegration(),
      dedupeIntegration(),
      httpContextIntegration(),
      browserTracingCoreIntegration(),
    ],
    // Also what nobody has caught comes by here.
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

/** On a device a script's address is a path of that device; the maps are found by the file name alone. */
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
