import type { FileEntry, Files } from '../../../src/platform/files';
import { localFetch } from './network';

/** Address of the device's files, whose own paths begin with "file://". */
const DISK = `${location.origin}/local-filesystem`;
/** Identifies this browser. Each one has its own data folder; otherwise they would delete each other's files. */
const INSTALLATION = (localStorage.emulator_installation ??= crypto.randomUUID());
const DOWNLOADS = `file:///downloads/${INSTALLATION}/`;

const pathOf = (file: string): string => encodeURI(file.replace('file://', ''));

async function sendRequest(method: string, file: string, request?: RequestInit): Promise<Response> {
  const response = await localFetch(DISK + pathOf(file), { method, ...request });
  if (!response.ok) throw new Error(`${method} ${file}: ${await response.text()}`);
  return response;
}

async function sendChange(method: string, file: string, request?: RequestInit): Promise<void> {
  await sendRequest(method, file, request);
}

const destination = (folder: string, name: string): RequestInit => ({
  headers: { destination: pathOf(folder + name) },
});

export const files: Files = {
  applicationDirectory: 'file:///package/',
  dataDirectory: `file:///data/${INSTALLATION}/`,

  async requestPersistent() {
    await files.createFolder(DOWNLOADS);
    return DOWNLOADS;
  },

  async list(folder) {
    const entries: Omit<FileEntry, 'address'>[] = await (await sendRequest('GET', folder)).json();
    return entries.map((entry) => ({ ...entry, address: DISK + pathOf(folder + entry.name) }));
  },

  readText: async (file) => (await sendRequest('GET', file)).text(),
  readBytes: async (file) => new Uint8Array(await (await sendRequest('GET', file)).arrayBuffer()),
  writeBytes: (file, bytes) => sendChange('PUT', file, { body: new Blob([bytes as Uint8Array<ArrayBuffer>]) }),
  createFolder: (folder) => sendChange('PUT', folder),
  deleteFolder: (folder) => sendChange('DELETE', folder),
  deleteFile: (file) => sendChange('DELETE', file),
  copyFile: (file, folder, name) => sendChange('COPY', file, destination(folder, name)),
  moveFile: (file, folder, name) => sendChange('MOVE', file, destination(folder, name)),
};
