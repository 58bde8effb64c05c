import type { FileEntry, Files } from '../platform/files';

/** Files of a device, in memory. Paths of folders end in "/". Adding a file also creates its folders. */
export class MemoryFiles implements Files {
  applicationDirectory = 'app/';
  dataDirectory = 'data/';
  readonly texts = new Map<string, string>();

  constructor(texts: Record<string, string> = {}) {
    for (const [path, text] of Object.entries(texts)) this.put(path, text);
  }

  async requestPersistent(): Promise<string> {
    return 'persistent/';
  }

  async list(folder: string): Promise<FileEntry[]> {
    if (!this.texts.has(folder)) throw new Error(`there is no ${folder}`);
    const inside = [...this.texts].filter(
      ([path]) => path.startsWith(folder) && /^[^/]+\/?$/.test(path.slice(folder.length)),
    );
    return inside.map(([path, text]) => ({
      name: path.slice(folder.length).replace('/', ''),
      isFile: !path.endsWith('/'),
      isDirectory: path.endsWith('/'),
      address: URL.createObjectURL(new Blob([text], { type: path.endsWith('.css') ? 'text/css' : 'text/javascript' })),
    }));
  }

  async readText(path: string): Promise<string> {
    const text = this.texts.get(path);
    if (text === undefined) throw new Error(`there is no ${path}`);
    return text;
  }

  async readBytes(path: string): Promise<Uint8Array> {
    return new TextEncoder().encode(await this.readText(path));
  }

  async writeBytes(path: string, bytes: Uint8Array): Promise<void> {
    this.put(path, new TextDecoder().decode(bytes));
  }

  async createFolder(path: string): Promise<void> {
    this.put(path, '');
  }

  async deleteFolder(folder: string): Promise<void> {
    for (const path of this.texts.keys()) if (path.startsWith(folder)) this.texts.delete(path);
  }

  async deleteFile(path: string): Promise<void> {
    this.texts.delete(path);
  }

  async copyFile(path: string, folder: string, name: string): Promise<void> {
    if (!this.texts.has(folder)) throw new Error(`there is no ${folder}`);
    this.put(folder + name, await this.readText(path));
  }

  async moveFile(path: string, folder: string, name: string): Promise<void> {
    await this.copyFile(path, folder, name);
    this.texts.delete(path);
  }

  private put(path: string, text: string): void {
    const folders = path.split('/').slice(0, -1);
    for (const [depth] of folders.entries()) this.texts.set(`${folders.slice(0, depth + 1).join('/')}/`, '');
    this.texts.set(path, text);
  }
}
