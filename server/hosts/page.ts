import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import express, { Router } from 'express';
import { ROOT } from '../../tools/content';

const WWW = join(ROOT, 'dist/www');

/** The built page. On an emulated device its script runs before the page's own. */
export function page(device?: string): Router {
  const router = Router();
  router.get(['/', '/index.html'], async (_request, response) => {
    const html = await readFile(join(WWW, 'index.html'), 'utf8');
    response
      .type('html')
      .send(device ? html.replace('<script', `<script src="/device/${device}.js"></script>\n$&`) : html);
  });
  router.use(express.static(WWW));
  return router;
}
