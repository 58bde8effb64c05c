import { createWriteStream } from 'node:fs';
import { copyFile, mkdir, readdir, rename, rm, unlink } from 'node:fs/promises';
import { join, posix } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { type ErrorRequestHandler, Router } from 'express';

/**
 * Serves the device's files over HTTP: GET, PUT, DELETE, COPY and MOVE. The last two expect the new path in the header
 * `destination`. Paths of folders end with "/". The folder "package" holds the app and is read-only; everything else is
 * in `folder`.
 */
export function disk(app: string, folder: string): Router {
  /** Returns the file for a path. The whole path is normalized, so it can't leave the folder. */
  const locate = (address: string): string => {
    const path = posix.normalize(`/${decodeURIComponent(address).replaceAll('\\', '/')}`);
    return path.startsWith('/package/') ? join(app, path.slice('/package'.length)) : join(folder, path);
  };
  const writable = (address = ''): string => {
    const place = locate(address);
    if (!place.startsWith(folder)) throw Object.assign(new Error('the app is read only'), { status: 403 });
    return place;
  };

  const router = Router();
  router
    .route('/{*path}')
    .get(async ({ path }, response) => {
      if (!isFolder(path)) return response.sendFile(locate(path), { dotfiles: 'allow' });
      const entries = await readdir(locate(path), { withFileTypes: true });
      response.json(
        entries.map((entry) => ({ name: entry.name, isFile: entry.isFile(), isDirectory: entry.isDirectory() })),
      );
    })
    .put(async (request, response) => {
      const place = writable(request.path);
      if (isFolder(place)) await mkdir(place, { recursive: true });
      else await pipeline(request, createWriteStream(place));
      response.sendStatus(204);
    })
    .delete(async ({ path }, response) => {
      if (isFolder(path)) await rm(writable(path), { recursive: true, force: true });
      else await unlink(writable(path));
      response.sendStatus(204);
    })
    .copy(async (request, response) => {
      await copyFile(locate(request.path), writable(request.get('destination')));
      response.sendStatus(204);
    })
    .move(async (request, response) => {
      await rename(writable(request.path), writable(request.get('destination')));
      response.sendStatus(204);
    });
  return router.use(failure);
}

const isFolder = (path: string): boolean => path.endsWith('/');

const failure: ErrorRequestHandler = (error, _request, response, _next) => {
  response.status(error.code === 'ENOENT' ? 404 : (error.status ?? 500)).send(error.message);
};
