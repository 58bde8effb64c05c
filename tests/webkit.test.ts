import { onTestFinished, test } from 'vitest';
import { createServer } from '../server';
import { openInWebKit } from './webkit';

/** Each tap, and what it leads to. */
const ROAD = [
  ['Battle chieftains', 'Little Bjarke'],
  ['Attack', 'Your Attack Strength was'],
  ['Back', 'Random Attack'],
  ['Home', 'Currently in: Home Fjord'],
  ['Rival clans', 'Little Bjarke'],
  ['Home', 'Currently in: Home Fjord'],
  ['Adventures', 'Mend the Nets'],
  ['Do adventure!', 'More net than hole again.'],
  ['Go Back', 'Chase Off the Seal'],
  ['Shop', 'Crates'],
  ['Loot', 'Three Broken Noses'],
  ['More', 'View logged in status'],
  ['My Account', 'Other Accounts'],
  ['More', 'Problems or issues'],
  ['FAQ/Support', 'Why is the sea so cold?'],
] as const;

// Elsewhere there is no such browser.
test.runIf(process.platform === 'linux')('the game is played in the engine of iOS, too', async () => {
  const server = await createServer();
  onTestFinished(() => server.close());
  const page = await openInWebKit(server.url);
  await page.tap('Login with Tessel Play');
  await page.type('email', 'kari@example.com');
  await page.type('password', 'fjord');
  await page.tap('Login');

  await page.sees('Currently in: Home Fjord');
  for (const [label, screen] of ROAD) {
    await page.tap(label);
    await page.sees(screen);
  }
});
