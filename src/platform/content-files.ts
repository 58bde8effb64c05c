/** The files that a content update can replace, each alone: its folder in the app and its name. */
export const CONTENT_FILES = {
  framework: { kind: 'js', folder: 'scripts', name: 'framework.js' },
  templates: { kind: 'html', folder: 'templates', name: 'templates.html' },
  game: { kind: 'js', folder: 'scripts', name: 'game.js' },
  styles: { kind: 'css', folder: 'styles', name: 'game.css' },
  language: { kind: 'lang', folder: 'language', name: 'en.json' },
} as const;
