import type { FileEntry, Files } from '../../../src/platform/files';
import { localFetch } from './network';

/** Where the page finds the device's files, whose own paths begin with "file://". */
const DISK = `${location.origin}/local-filesystem`;
/** Each browser is an installation of its own: if two shared a data folder, they would delete each other's files. */
const INSTALLATION = (localStorage.emulator_installation ??= crypto.randomUUID());
const DOWNLOADS = `file:///downloads/${INSTALLATION}/`;

const pathOf = (file: string): string => encodeURI(file.replace('file://', ''));

async function ask(method: string, file: string, request?: RequestInit): Promise<Response> {
  const response = await localFetch(DISK + pathOf(file), { method, ...request });
  if (!response.ok) throw new Error(`${method} ${file}: ${await response.text()}`);
  return response;
}

async function change(method: string, file: string, request?: RequestInit): Promise<void> {
  await ask(method, file, request);
}

const to = (folder: string, name: string): RequestInit => ({ headers: { destination: pathOf(folder + name) } });

export const files: Files = {
  applicationDirectory: 'file:///package/',
  dataDirectory: `file:///data/${INSTALLATION}/`,

  async requestPersistent() {
    await files.createFolder(DOWNLOADS);
    return DOWNLOADS;
  },

  async list(folder) {
    const entries: Omit<FileEntry, 'address'>[] = await (await ask('GET', folder)).json();
    return entries.map((entry) => ({ ...entry, address: DISK + pathOf(folder + entry.name) }));
  },

  readText: async (file) => (await ask('GET', file)).text(),
  readBytes: async (file) => new Uint8Array(await (await ask('GET', file)).arrayBuffer()),
  writeBytes: (file, bytes) => change('PUT', file, { body: new Blob([bytes as Uint8Array<ArrayBuffer>]) }),
  createFolder: (folder) => change('PUT', folder),
  deleteFolder: (folder) => change('DELETE', folder),
  deleteFile: (file) => change('DELETE', file),
  copyFile: (file, folder, name) => change('COPY', file, to(folder, name)),
  moveFile: (file, folder, name) => change('MOVE', file, to(folder, name)),
};
