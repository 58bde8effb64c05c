import { readContent, writeNames } from './content';

await writeNames(await readContent());
