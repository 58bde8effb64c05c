import { createWriteStream } from 'node:fs';
import { copyFile, mkdir, readdir, rename, rm, unlink } from 'node:fs/promises';
import { join, posix } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { type ErrorRequestHandler, Router } from 'express';

/**
 * The device's files over HTTP: GET, PUT, DELETE, COPY and MOVE, the last two with the new place in the
 * header `destination`. Paths of folders end in "/". The folder "package" is the app, which can only be
 * read; all else lies in `folder`.
 */
export function disk(app: string, folder: string): Router {
  /** Normalized as a whole path, so it can't climb out of its folder. */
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
