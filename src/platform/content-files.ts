/** The folders of the game's content, by kind. The app's package and its data folder both have them. */
export const CONTENT_FOLDERS = { js: 'scripts', css: 'styles', html: 'templates', lang: 'language' } as const;
export type ContentKind = keyof typeof CONTENT_FOLDERS;

export interface ContentFile {
  kind: ContentKind;
  name: string;
}

/** The files that a content update replaces, in the order in which they are downloaded. */
export const CONTENT_FILES = {
  framework: { kind: 'js', name: 'framework.js' },
  templates: { kind: 'html', name: 'templates.html' },
  game: { kind: 'js', name: 'game.js' },
  styles: { kind: 'css', name: 'game.css' },
  language: { kind: 'lang', name: 'en.json' },
} as const satisfies Record<string, ContentFile>;

/**
 * Storage key of a flag that is set while the data folders are being changed. If a start finds it, the change was
 * interrupted, and the folders are rebuilt from the app's package.
 */
export const CONTENT_INCOMPLETE = 'content_incomplete';
