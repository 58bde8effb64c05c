import type { TextKey } from '../../../framework/names';
import { load, OrrinMobile, Router } from '../../application';
import * as screens from '../../application/navigation/screens';
import type { User } from '../../models';
import type { Unlock } from '../../models/player-record';
import { ZEPLanguage } from '../../plugins';
import { listOf } from '../../views/server-values';
import type { ViewEvent } from '../../views/zep-view';
import type { CardView } from './card-view';

export interface UnlockEntry {
  type: string;
  icon: string;
  title?: string;
  sub_title?: string;
  /** Path of the picture on the content network. */
  img?: string;
  /** Id of the unlocked location. */
  loc?: string | number;
}

/** Storage key of the co-op bosses that were announced already. */
const ANNOUNCED_BOSSES_KEY = 'unlocked_bosses';

const KINDS: Record<string, { icon: string; text?: TextKey }> = {
  location: { icon: 'icon-adventures', text: 'card.new_location' },
  coop: { icon: 'icon-bosses', text: 'card.new_coop_boss' },
  world: { icon: 'icon-bosses', text: 'card.new_world_boss' },
  minigame: { icon: 'icon-challenges' },
  feature: { icon: 'icon-unlock', text: 'card.new_feature' },
};
const FEATURES: Record<string, TextKey> = { battle_arena: 'card.battle_arena', faction_wars: 'card.faction_wars' };

/** Removes the new unlocks from the player's record, and returns those that should be announced. */
export function takeUnlocks(user: User): UnlockEntry[] {
  const { framework } = OrrinMobile;
  const announced = (framework.getObject<(string | number)[]>(ANNOUNCED_BOSSES_KEY) || []).map(String);
  const entries: UnlockEntry[] = [];
  for (const unlock of user.get('unlocks') ?? []) {
    const boss = unlock.type === 'coop' && String(unlock.bid);
    if (unlock.theme === 'turfwar' || (boss && announced.includes(boss))) continue;
    if (boss) announced.push(boss);
    entries.push(describe(unlock));
  }
  framework.writeObject(ANNOUNCED_BOSSES_KEY, announced);
  framework.log('CardView :: Resetting Unlock Data');
  user.set({ unlocks: [] });
  return entries;
}

/** Opens the feature of the tapped row. */
export function gotoUnlockedFeature(card: CardView, { currentTarget }: ViewEvent): void {
  const { type, loc } = currentTarget.dataset;
  card.dismissCardNoRedir();
  if (type === 'coop' || type === 'world') load(`load_bosses_new/${type}`, (answer) => Router.redirect(answer));
  if (type === 'location') load(`do_location/${loc}/quest`, (answer) => Router.redirect(answer));
  if (type === 'minigame') screens.quests().showMinigame();
}

function describe({ type, title, img, feature = '', attrs }: Unlock): UnlockEntry {
  const { icon, text } = KINDS[type] ?? { icon: 'icon-unlock' };
  const name = FEATURES[feature];
  return {
    type,
    icon,
    title: name ? ZEPLanguage.fetch(name) : title,
    sub_title: text && ZEPLanguage.fetch(text),
    img,
    loc: listOf(attrs).find((attribute) => attribute.name === 'loc')?.value,
  };
}
