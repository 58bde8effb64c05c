import { afterEach, expect, test, vi } from 'vitest';
import type { Section, TextKey } from '../../framework/names';
import type { Platform } from '../../platform';
import { openPage } from '../../testing/page';
import { ZEPLanguage } from './zep-language';

const TEXTS = {
  header: { quest: 'Quests', shop: 'Shop' },
  counters: { won: 'Won', shop: 'Sold' },
};
const key = (token: string) => token as TextKey;
const section = (...names: string[]) => names as Section[];

/** Loads the language from a server with this answer. */
async function load(answer: Response, device?: Platform, supported_lang?: string[]) {
  const framework = await openPage(device);
  localStorage.clear();
  framework.setConfig('supported_lang', supported_lang);
  const server = vi.spyOn(window, 'fetch').mockResolvedValue(answer);
  const start = async (): Promise<string> => {
    await ZEPLanguage.qInit(framework);
    return String(server.mock.lastCall?.[0]).replace(location.origin, '');
  };
  return { framework, start };
}
afterEach(() => vi.restoreAllMocks());

test('texts are found by section and key, and missing ones are empty', async () => {
  await (await load(Response.json(TEXTS))).start();
  const found = ['header.quest', 'mobile.header.quest', 'header', 'header.lottery', 'quest', 'header.toString'];
  expect(found.map((token) => ZEPLanguage.fetch(key(token)))).toEqual(['Quests', 'Quests', '', '', '', '']);
  expect(ZEPLanguage.keyExists(key('header.quest'))).toBe(true);
  expect(ZEPLanguage.keyExists(key('header'))).toBe(false);
});

test('sections are added to the variables of a template', async () => {
  await (await load(Response.json(TEXTS))).start();
  const vars = { wins: 3, game_lang: { old: 'gone' } };
  expect(ZEPLanguage.extend(section('header', 'no_such_section', 'counters'), vars)).toBe(vars);
  expect(vars).toEqual({ wins: 3, game_lang: { quest: 'Quests', won: 'Won', shop: 'Sold' } });
  expect(ZEPLanguage.getDictionary('header' as Section)).toEqual(TEXTS.header);
});

const german = { globalization: { language: 'de-AT' } } as Platform;
test.each([
  { why: 'the game supports the language of the device', device: german, supported: ['en', 'de'], choice: 'de' },
  { why: "the game doesn't support the language", device: german, supported: ['en', 'fr'], choice: 'en' },
  { why: 'the game lists no languages', device: german, choice: 'en' },
  { why: 'the device has no language setting', supported: ['en', 'de'], choice: 'en' },
])('$choice is loaded and stored if $why', async ({ device, supported, choice }) => {
  const { framework, start } = await load(Response.json(TEXTS), device, supported);
  expect(await start()).toBe(`/language/${choice}.json`);
  expect(framework.getString('zep_user_language')).toBe(choice);
});

test("a stored language that is no longer supported isn't loaded, but stays stored", async () => {
  const { framework, start } = await load(Response.json(TEXTS), undefined, ['en']);
  framework.writeString('zep_user_language', 'de');
  expect(await start()).toBe('/language/en.json');
  expect(framework.getString('zep_user_language')).toBe('de');
});

test('a damaged language file leaves the texts empty, and a missing one stops the start', async () => {
  await (await load(new Response('{"header"'))).start();
  expect(ZEPLanguage.fetch(key('header.quest'))).toBe('');
  const { start } = await load(new Response('Not found', { status: 404 }));
  await expect(start()).rejects.toThrow('404');
});

test('a device reads the language from its own files', async () => {
  const { framework } = await load(Response.error(), { device: { platform: 'iOS' } } as Platform);
  const read = vi.spyOn(framework, 'qReadFile').mockResolvedValue(JSON.stringify(TEXTS));
  await ZEPLanguage.qInit(framework);
  expect(read).toHaveBeenCalledWith('lang', 'en.json');
  expect(ZEPLanguage.fetch(key('header.quest'))).toBe('Quests');
});
