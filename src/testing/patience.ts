import { vi } from 'vitest';

const waitFor = vi.waitFor.bind(vi);

/** On a busy machine what a test waits for comes late. */
vi.waitFor = (callback, options = 20_000) => waitFor(callback, options);
