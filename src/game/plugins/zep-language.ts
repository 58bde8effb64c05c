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
    this.sections = this.parse(await this.load(`${this.choose()}.json`));
    return true;
  }

  /** "header.quest" gives `quest` of the section `header`. A missing text is empty, never the key. */
  fetch(token: TextKey): string {
    let found: unknown = this.sections;
    // A part that names nothing is passed over.
    for (const part of token.split('.')) if (isRecord(found) && Object.hasOwn(found, part)) found = found[part];
    if (typeof found === 'string' && found) return found;
    this.framework.log(`ZEPLanguage :: Unable to fetch string with token "${token}"`);
    return '';
  }

  keyExists(token: TextKey): boolean {
    return this.fetch(token) !== '';
  }

  /** The section "global" is in the variables of every template. */
  getDictionary(section: Section): Texts {
    return this.sections[section] ?? {};
  }

  /** Puts the texts of the sections, a later one over an earlier, into `game_lang` of the given record itself. */
  extend<V extends object>(sections: Section | readonly Section[], vars = {} as V): V & { game_lang: Texts } {
    const game_lang: Texts = {};
    for (const section of [sections].flat()) {
      const texts = this.sections[section];
      if (texts) Object.assign(game_lang, texts);
      else this.framework.log(`ZEPLanguage :: Unable to find language obj with key "${section}"`);
    }
    return Object.assign(vars, { game_lang });
  }

  /** The first choice is kept for good, but it counts only while the game has that language. */
  private choose(): string {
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

  /** A spoilt file leaves the game without texts, but playable. */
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
