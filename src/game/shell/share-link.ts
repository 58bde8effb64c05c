import type { Texts } from '../../framework/names';
import { OrrinMobile } from '../application';
import { ZEPLanguage } from '../plugins';

type KindOf<Text> = Text extends `${infer Kind}_subject` ? Kind : never;

interface LinkOptions {
  /** Whom or what the link leads to, if its words should say so. */
  name?: string;
  /** Lets in who follows the link. */
  invite?: string;
}

/** Lets the player send somebody a link to a place in the game. Its words are in the section "game_share". */
export function shareLink(kind: KindOf<Texts['game_share']>, path: string, { name, invite }: LinkOptions = {}): void {
  const url = OrrinMobile.getGameShareUrl(path, { ...(invite && { invite }), t_2: `share_${kind}` });
  const textOf = (text: Texts['game_share']) =>
    [ZEPLanguage.fetch(`game_share.${text}`), name].filter(Boolean).join(' - ');
  const link = { url, subject: textOf(`${kind}_subject`), message: textOf(`${kind}_message`) };
  OrrinMobile.framework.plugin('ZEPShare', 'share', [link]);
}
