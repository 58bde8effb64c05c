import { forbiddenImports } from './layers';

const refused = await forbiddenImports();
for (const reason of refused) console.error(reason);
if (refused.length) process.exit(1);
