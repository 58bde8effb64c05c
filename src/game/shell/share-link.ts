import type { Texts } from '../../framework/names';
import { OrrinMobile } from '../application';
import { ZEPLanguage } from '../plugins';

type KindOf<Text> = Text extends `${infer Kind}_subject` ? Kind : never;

interface LinkOptions {
  /** Name of the link's target, which is added to the text. */
  name?: string;
  /** Code that lets players who follow the link join. */
  invite?: string;
}

/** Lets the player share a link into the game through another app. The texts are in the section "game_share". */
export function shareLink(kind: KindOf<Texts['game_share']>, path: string, { name, invite }: LinkOptions = {}): void {
  const url = OrrinMobile.getGameShareUrl(path, { ...(invite && { invite }), t_2: `share_${kind}` });
  const textOf = (text: Texts['game_share']) =>
    [ZEPLanguage.fetch(`game_share.${text}`), name].filter(Boolean).join(' - ');
  const link = { url, subject: textOf(`${kind}_subject`), message: textOf(`${kind}_message`) };
  OrrinMobile.framework.plugin('ZEPShare', 'share', [link]);
}
