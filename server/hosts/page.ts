import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import express, { Router } from 'express';
import { ROOT } from '../../tools/content';

const WWW = join(ROOT, 'dist/www');
const MAPS = join(ROOT, 'dist/maps');
/** A browser can bring them while it still reads the scripts that ask for them. Devices have them in their files. */
const ASKED_LATER = ['templates/templates.html', 'language/en.json'];

/** The built page. On an emulated device its script runs before the page's own. */
export function page(device?: string): Router {
  const router = Router();
  router.get(['/', '/index.html'], async (_request, response) => {
    const html = await readFile(join(WWW, 'index.html'), 'utf8');
    if (!device)
      response.set(
        'Link',
        ASKED_LATER.map((file) => `</${file}>; rel=preload; as=fetch; crossorigin`),
      );
    response
      .type('html')
      .send(device ? html.replace('<script', `<script src="/device/${device}.js"></script>\n$&`) : html);
  });
  router.use(express.static(WWW));
  // The settings of a local build have them beside the scripts.
  router.use('/scripts', express.static(MAPS));
  return router;
}
