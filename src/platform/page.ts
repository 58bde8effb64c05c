/** The page itself. Tests can replace these functions, for example to prevent a reload. */
export const page = {
  /** Whether the local server serves the page, which then starts without a device or with an emulated one. */
  isLocal: (): boolean => location.hostname === 'localhost' && /^8\d{3}$/.test(location.port),
  reload: (): void => location.reload(),
};
