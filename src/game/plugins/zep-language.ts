import type { Framework } from '../../framework/index';
import type { Section, TextKey } from '../../framework/names';
import { platform } from '../../platform';
import { isRecord } from './is-record';

const DEFAULT = 'en';
const STORAGE_KEY = 'zep_user_language';

type Texts = Record<string, string>;

/** The texts of the player's language, by section and key. */
class Language {
  framework!: Framework;
  sections: Record<string, Texts> = {};

  async qInit(framework: Framework): Promise<true> {
    this.framework = framework;
    this.sections = this.parse(await this.load(`${this.chooseLanguage()}.json`));
    return true;
  }

  /** Returns a text: "header.quest" is `quest` in the section `header`. Missing texts are empty. */
  fetch(token: TextKey): string {
    let found: unknown = this.sections;
    // Parts that don't exist are skipped.
    for (const part of token.split('.')) if (isRecord(found) && Object.hasOwn(found, part)) found = found[part];
    if (typeof found === 'string' && found) return found;
    this.framework.log(`ZEPLanguage :: Unable to fetch string with token "${token}"`);
    return '';
  }

  keyExists(token: TextKey): boolean {
    return this.fetch(token) !== '';
  }

  /** Returns all texts of a section. Templates always have those of "global". */
  getDictionary(section: Section): Texts {
    return this.sections[section] ?? {};
  }

  /**
   * Adds the texts of the sections to the given object itself, as `game_lang`. Later sections override earlier ones.
   */
  extend<V extends object>(sections: Section | readonly Section[], vars = {} as V): V & { game_lang: Texts } {
    const game_lang: Texts = {};
    for (const section of [sections].flat()) {
      const texts = this.sections[section];
      if (texts) Object.assign(game_lang, texts);
      else this.framework.log(`ZEPLanguage :: Unable to find language obj with key "${section}"`);
    }
    return Object.assign(vars, { game_lang });
  }

  /** Returns the code of the language. The first choice is stored forever, but only used while the game supports it. */
  private chooseLanguage(): string {
    const stored = this.framework.getString(STORAGE_KEY);
    const [code = ''] = (stored || platform.globalization?.language || '').split('-');
    const supported = this.framework.config('supported_lang') || [];
    const choice = supported.includes(code) ? code : DEFAULT;
    if (!stored) this.framework.writeString(STORAGE_KEY, choice);
    return choice;
  }

  private async load(file: string): Promise<string> {
    if (this.framework.isNativeApp()) return this.framework.qReadFile('lang', file);
    const answer = await fetch(`${location.origin}/language/${file}`);
    if (!answer.ok) throw new Error(`${answer.status} for the language file ${file}`);
    return answer.text();
  }

  /** Parses the language file. If it is damaged, the game has no texts but stays playable. */
  private parse(file: string): Record<string, Texts> {
    try {
      const sections: unknown = JSON.parse(file);
      if (isRecord(sections)) return sections as Record<string, Texts>;
    } catch {}
    this.framework.warn('ZEPLanguage :: The language file holds no texts');
    return {};
  }
}

export const ZEPLanguage = new Language();
