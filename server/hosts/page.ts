import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import express, { Router } from 'express';
import { ROOT } from '../../tools/content';

const WWW = join(ROOT, 'dist/www');
const MAPS = join(ROOT, 'dist/maps');
/** Files that scripts will ask for, so browsers can load them early. Devices have them on disk. */
const PRELOADED = ['templates/templates.html', 'language/en.json'];

/** Serves the built page. For an emulated device, its script is added before the others. */
export function page(device?: string): Router {
  const router = Router();
  router.get(['/', '/index.html'], async (_request, response) => {
    const html = await readFile(join(WWW, 'index.html'), 'utf8');
    if (!device)
      response.set(
        'Link',
        PRELOADED.map((file) => `</${file}>; rel=preload; as=fetch; crossorigin`),
      );
    response
      .type('html')
      .send(device ? html.replace('<script', `<script src="/device/${device}.js"></script>\n$&`) : html);
  });
  router.use(express.static(WWW));
  // Local builds look for source maps beside the scripts.
  router.use('/scripts', express.static(MAPS));
  return router;
}
