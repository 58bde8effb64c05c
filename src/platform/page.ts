/** The page itself. An object, so that a test can stay on its page where the client would reload. */
export const page = {
  /** Served on a developer's machine: there the page starts by itself, and a device is an emulated one. */
  isLocal: (): boolean => location.hostname === 'localhost' && /^8\d{3}$/.test(location.port),
  reload: (): void => location.reload(),
};
