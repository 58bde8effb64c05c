import { readdir } from 'node:fs/promises';
import { basename, join } from 'node:path';
import express, { Router } from 'express';
import release from '../../release.json';
import { ROOT } from '../../tools/content';
import { NETWORK } from '../../tools/release';
import { chosenSettings } from '../../tools/settings';
import { CDN, GAME, PICTURES } from './addresses';
import { draw } from './pictures';

/** Serves the content updates in `folder`, the number of the newest one, and a drawn placeholder for every picture. */
export function contentNetwork(folder = NETWORK): Router {
  const router = Router();
  router.get(`${GAME}version/:version/:target`, async (request, response) => {
    response.json({ current: await newest(folder, request.params.target) });
  });
  router.use(CDN, express.static(folder));
  // Apps contain these files. Web pages have to load them.
  router.use(`${PICTURES}mobile`, express.static(join(ROOT, 'assets/images')));
  router.get(new RegExp(`^(${CDN}.*\\.(png|jpe?g|gif|svg)|/favicon.ico)$`), (request, response) => {
    response.set('Cache-Control', 'max-age=3600').type('image/svg+xml').send(draw(request.path));
  });
  return router;
}

/** Returns the newest version for this kind of device: that of the latest content update, or of the build itself. */
async function newest(network: string, target: string): Promise<string> {
  const folder = join(network, release.content_folder, basename(target), chosenSettings().env);
  const versions = await readdir(folder).catch(() => []);
  const order = new Intl.Collator('en', { numeric: true });
  return [...versions, release.version].sort(order.compare).at(-1) as string;
}
