import type { Platform } from '../platform';
import type { FileEntry } from '../platform/files';
import type { Config } from './config';
import type { Logger } from './logger';

/** Names a content folder: scripts, styles, templates, language. */
export type FolderKind = 'js' | 'css' | 'html' | 'lang';

export class FileSystem {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  qInitFileSystem(): Promise<true> {
    throw new Error('not built');
  }
  qReadDirectory(path: string): Promise<FileEntry[]> {
    throw new Error('not built');
  }
  qReadFile(kind: FolderKind, fileName: string): Promise<string> {
    throw new Error('not built');
  }
  getApplicationRootPath(folder?: string, file?: string): string {
    throw new Error('not built');
  }
}
