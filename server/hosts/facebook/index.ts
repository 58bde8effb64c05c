import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Router } from 'express';
import { NEIGHBOURS } from '../../world/people';
import { FACEBOOK_SDK } from '../addresses';

/** Serves the Facebook script for web pages, and the requests that the game sends through it. */
export function facebook(): Router {
  const router = Router();
  router.get(FACEBOOK_SDK, async (_request, response) => {
    const { transformWithOxc } = await import('vite');
    const file = join(import.meta.dirname, 'sdk.ts');
    response.type('js').send((await transformWithOxc(await readFile(file, 'utf8'), file)).code);
  });
  router.get(/^\/facebook\/v[\d.]+\/me\/(invitable_)?friends$/, (_request, response) => {
    response.json({ data: NEIGHBOURS.map(({ name }, index) => ({ id: `${index + 2}`, name, installed: true })) });
  });
  router.post(/^\/facebook\/(v[\d.]+\/)?me\/share$/, (_request, response) => {
    response.json({ id: '1' });
  });
  return router;
}
